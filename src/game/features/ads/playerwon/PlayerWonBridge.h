#pragma once
#include "engine/network/HttpRequest.h"
#include "engine/network/HttpResponse.h"
#include "game/features/ads/playerwon/VideoAdRecords.h"

class VideoAdDisplay;
namespace engine {
class VideoPlayer;
}
namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
}

/// What the game server hands out for the video provider.
struct PlayerWonAuthorizationData {
    std::string Idfa;
    std::string Token;  // a secret
    int TokenDuration = 0;
    std::int64_t TokenCreationDate = 0;
    std::string TokenType;
    std::string ClientIp;
};

/// The client of the provider of video advertisements. It loads, shows and reports one video at a time; the
/// PlayerWonAdsService decides when.
///
/// The provider's address is the setting "videoAds.address", or else that of the stand-in on the local server.
class PlayerWonBridge : public engine::Component {
public:
    static constexpr const char* AUTHORIZATION_ROUTE = "/ads/token/playerWon";  // on the game server
    static constexpr const char* SESSION_URL = "/session";
    static constexpr const char* OPPORTUNITY_URL = "/opportunity";
    static constexpr const char* VIDEO_START_URL = "/start/";
    static constexpr const char* VIDEO_PROGRESS_URL = "/progress/";
    static constexpr const char* VIDEO_COMPLETE_URL = "/complete/";
    static constexpr const char* VIDEO_ABORT_URL = "/abort/";
    static constexpr const char* TELEMETRY_URL = "/sdk/telemetry";
    /// Seconds after which a request to the provider has failed.
    static constexpr double LONGEST_REQUEST = 15;

    using Token = const std::string&;
    using Opportunity = const VideoAdOpportunity&;
    using Text = const std::string&;

    engine::Event<const PlayerWonAuthorizationData&> AuthorizationSucceed;
    engine::Event<Opportunity> VideoRetrieved;
    engine::Event<> VideoPrepared;
    engine::Event<Token, Opportunity> VideoStarted, VideoFinished;
    /// The integer is the share played: 25, 50 or 75 per cent.
    engine::Event<Token, Opportunity, int> VideoProgressChecked;
    /// Carries the reason and the whole seconds played.
    engine::Event<Token, Opportunity, Text, int> VideoAborted;
    engine::Event<Text> OnAuthorizationError, OnSessionError, OnVideoRetrieveError, OnVideoPlayError;

    /// From now on, cancelling `token` ends all requests and waits.
    void Init(const engine::CancelToken& token);
    /// Asks the game server for a token. The task completes after AuthorizationSucceed or OnAuthorizationError was
    /// raised.
    engine::Task<> AuthorizeClientAsync();
    void CallSession(const VideoAdSessionDetails& details);
    /// Sets the details that are sent with each request for a video.
    void SetClientDetails(VideoAdClientDetails details) { _clientDetails = std::move(details); }

    /// Gets a video and prepares it. Stops one that is playing.
    engine::Task<bool> RetrieveOpportunityFromApiAsync();
    /// Shows the prepared video; does nothing without one.
    void PlayOpportunity(float audioVolume);
    /// Takes a VideoAdAbortReason.
    void StopOpportunity(int reason);
    const engine::VideoPlayer& VideoPlayer() const { return *_videoPlayer; }

    void SendTelemetry(std::string idfa, std::string engineVersion, std::string gameTitleId);

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    /// The response is also a failure if the token of `Init` was cancelled.
    engine::Task<engine::HttpResponse> Send(engine::HttpRequest request);
    void TakeAuthorization(const engine::Json& answer);
    engine::Flow PostSession(engine::HttpRequest request);
    engine::Flow PostTelemetry(engine::HttpRequest request);

    engine::Task<bool> GetOpportunitiesAsync();
    void PrepareOpportunity(Opportunity opportunity);
    void OnVideoPlayerPrepared();
    void OnVideoPlayerFailed(Text reason);

    void OnVideoStart();
    void OnVideoCompleted();
    void CheckOpportunityProgress();
    void CloseDisplay();

    bool IsTokenAndOpportunityValid(Token token, Opportunity opportunity, std::string_view context);
    void OpportunityHasStarted(Token token, Opportunity opportunity);
    void OpportunityInProgress(Token token, Opportunity opportunity, int percent);
    void OpportunityHasCompleted(Token token, Opportunity opportunity);
    void OpportunityHasAborted(Token token, Opportunity opportunity, Text reason, int seconds);
    /// Reports the progress of the view to the provider. `query` may be empty.
    engine::Flow Report(std::string path, std::string token, std::string receipt, std::string query);

    engine::Inject<Novaru::Core::Network::ServerSystem::INetworkProcessor> _networkProcessor;
    engine::Ref<engine::VideoPlayer> _videoPlayer;
    engine::Ref<VideoAdDisplay> _adDisplay;  // only while a video plays

    engine::CancelSource _cts;
    std::string _authToken;  // empty until the first authorization
    std::optional<VideoAdClientDetails> _clientDetails;
    VideoAdOpportunity _opportunity;
    bool _isPreparingVideo = false;
    int _reportedPercent = 0;
};
