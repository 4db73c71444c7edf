#include "game/features/ads/playerwon/PlayerWonBridge.h"

#include "engine/crypto/Digest.h"
#include "engine/network/Http.h"
#include "engine/network/Uri.h"
#include "engine/text/Strings.h"
#include "engine/video/RenderTexture.h"
#include "engine/video/VideoPlayer.h"
#include "game/features/ads/playerwon/VideoAdDisplay.h"
#include "game/state/network/requests/NetworkProcessorEx.h"

using namespace engine;
using namespace Novaru::Core::Network;
using namespace Novaru::Core::Network::ServerSystem;

COMPONENT(PlayerWonBridge, _videoPlayer);

namespace {

constexpr std::size_t LONGEST_ANSWER = 1 << 20;

std::string AddressOf(const std::string& path) {
    const Json& provider = Settings::Current()["videoAds"];
    return WithoutTrailingSlashes(provider["address"].StringOr(provider["double"].StringOr(""))) + path;
}

HttpRequest PostOf(const char* path, const Json& body) {
    HttpRequest request{.method = "POST", .url = AddressOf(path), .body = body.ToText()};
    request.headers.Add("Content-Type", "application/json");
    return request;
}

HttpRequest Authorized(HttpRequest request, const std::string& token) {
    request.headers.Add("Authorization", token);
    return request;
}

VideoAdOpportunityList ParseList(const std::string& text) try {
    return VideoAdOpportunityList::Parse(text);
} catch (const std::exception& failure) {
    throw std::runtime_error(fmt::format("Parsing error: {}", failure.what()));
}

/// Throws and says why when the answer offers no video.
VideoAdOpportunity FirstOpportunity(const HttpResponse& response) {
    if (!response.IsSuccess()) throw std::runtime_error(response.error);
    if (Trim(response.body).empty()) throw std::runtime_error("Response text is empty or whitespace");
    const VideoAdOpportunityList list = ParseList(response.body);
    if (list.CreativeUrl().empty())
        throw std::runtime_error("PlayerWonBridge GetOpportunitiesAsync: Opportunity could not be loaded from API.");
    return list.opportunities[0];
}

/// Escapes only what would end the path's segment, or could not stand in a request.
std::string EncodeReceipt(std::string_view receipt) {
    std::string encoded;
    for (const char sign : receipt) {
        const auto byte = std::uint8_t(sign);
        const bool isUnfit = byte <= ' ' || byte == 0x7F || sign == '/' || sign == '?' || sign == '#';
        encoded += isUnfit ? fmt::format("%{:02X}", byte) : std::string(1, sign);
    }
    return encoded;
}

std::string NameOfReason(int number) {
    const auto reason = FromNumber<VideoAdAbortReason>(number);
    return reason ? std::string(NameOf(*reason)) : std::to_string(number);
}

/// In the form 8-4-4-4-12, the same for the whole run.
const std::string& SdkId() {
    static const std::string ID = [] {
        std::string id = RandomSecretHex(16);
        for (const std::size_t place : {8, 13, 18, 23}) id.insert(place, "-");
        return id;
    }();
    return ID;
}

}  // namespace

void PlayerWonBridge::OnStart() {
    _videoPlayer->onPrepared.Add(On<&PlayerWonBridge::OnVideoPlayerPrepared>(this));
    _videoPlayer->onFailed.Add(On<&PlayerWonBridge::OnVideoPlayerFailed>(this));
    _videoPlayer->onStarted.Add(On<&PlayerWonBridge::OnVideoStart>(this));
    _videoPlayer->onEnded.Add(On<&PlayerWonBridge::OnVideoCompleted>(this));
    VideoRetrieved.Add(On<&PlayerWonBridge::PrepareOpportunity>(this));
    VideoStarted.Add(On<&PlayerWonBridge::OpportunityHasStarted>(this));
    VideoProgressChecked.Add(On<&PlayerWonBridge::OpportunityInProgress>(this));
    VideoFinished.Add(On<&PlayerWonBridge::OpportunityHasCompleted>(this));
    VideoAborted.Add(On<&PlayerWonBridge::OpportunityHasAborted>(this));
}

void PlayerWonBridge::Init(const CancelToken& token) {
    _cts.Cancel();
    _cts.CancelWith(token);
}

// ---- requests

Task<HttpResponse> PlayerWonBridge::Send(HttpRequest request) {
    request.timeout = LONGEST_REQUEST;
    request.maxAnswerSize = LONGEST_ANSWER;
    const auto receive = [](HttpRequest request, std::shared_ptr<HttpResponse> response, PartOfWait) -> Task<> {
        *response = co_await SendWebRequest(std::move(request));
    };
    const auto response = std::make_shared<HttpResponse>();
    response->result = HttpResult::ConnectionError;
    co_await AnyOf(receive(std::move(request), response, {}), Cancellation(_cts.Token()));
    co_return std::move(*response);
}

Task<> PlayerWonBridge::AuthorizeClientAsync() {
    const auto request = NetworkProcessorEx::CreateRequest(*_networkProcessor, AUTHORIZATION_ROUTE);
    const auto answer = co_await _networkProcessor->Ask(request, UntilDestroyed());
    if (answer) co_return TakeAuthorization(answer->Data());
    OnAuthorizationError.Raise(
        fmt::format("PlayerWonBridge GetAuthorizationAsync: AuthorizationToken could not be received: {}",
                    NameOf(answer.error().ServerError())));
}

void PlayerWonBridge::TakeAuthorization(const Json& answer) {
    const Json &parameters = answer["adsParameters"], &token = parameters["token"];
    PlayerWonAuthorizationData data{
        .Idfa = parameters["idfa"].StringOr(""),
        .Token = token["accessToken"].StringOr(""),
        .TokenDuration = int(std::clamp(token["expiresIn"].DoubleOr(0), 0., 1e9)),
        .TokenCreationDate = std::int64_t(std::clamp(token["createdAt"].DoubleOr(0), 0., 1e12)),
        .TokenType = token["tokenType"].StringOr(""),
        .ClientIp = parameters["clientIp"].StringOr("")};
    if (data.Token.empty() || !token["expiresIn"].IsNumber() || !token["createdAt"].IsNumber() ||
        !token["tokenType"].IsString())
        return OnAuthorizationError.Raise("PlayerWonBridge GetAuthorizationAsync: AuthorizationToken is empty.");
    if (data.ClientIp.empty()) data.ClientIp = "127.0.0.1";
    _authToken = data.TokenType + " " + data.Token;
    AuthorizationSucceed.Raise(data);
}

void PlayerWonBridge::CallSession(const VideoAdSessionDetails& details) {
    if (_authToken.empty())
        return OnSessionError.Raise(
            "PlayerWonBridge CallSession: AuthorizationToken is null. No AuthorizationToken has been found "
            "internally.");
    PostSession(Authorized(PostOf(SESSION_URL, details.ToJson()), _authToken));
}

Flow PlayerWonBridge::PostSession(HttpRequest request) {
    const CancelToken token = _cts.Token();
    const HttpResponse response = co_await Send(std::move(request));
    if (!token.IsCancelled() && !response.IsSuccess()) OnSessionError.Raise(response.error);
}

void PlayerWonBridge::SendTelemetry(std::string idfa, std::string engineVersion, std::string gameTitleId) {
    const VideoAdInitMessage message{.idfa = std::move(idfa),
                                     .engine_ver = std::move(engineVersion),
                                     .gametitle_id = std::move(gameTitleId),
                                     .sdk_id = SdkId()};
    PostTelemetry(PostOf(TELEMETRY_URL, message.ToJson()));
}

Flow PlayerWonBridge::PostTelemetry(HttpRequest request) {
    const HttpResponse response = co_await Send(std::move(request));
    if (!response.IsSuccess()) LogWarning("PlayerWonBridge: SendTelemetryAsync is not succeeded.");
}

// ---- getting a video

Task<bool> PlayerWonBridge::RetrieveOpportunityFromApiAsync() {
    if (!_clientDetails) {
        OnVideoRetrieveError.Raise(
            "PlayerWonBridge RetrieveOpportunityFromAPI: ClientDetails is null. No ClientDetails have been found "
            "internally.");
        co_return false;
    }
    const CancelToken token = _cts.Token();
    if (!co_await GetOpportunitiesAsync()) co_return false;
    co_await Until([this, token] { return !_isPreparingVideo || token.IsCancelled(); });
    co_return !token.IsCancelled() && _videoPlayer->IsPrepared();
}

Task<bool> PlayerWonBridge::GetOpportunitiesAsync() {
    const CancelToken token = _cts.Token();
    const HttpResponse response =
        co_await Send(Authorized(PostOf(OPPORTUNITY_URL, _clientDetails->ToJson()), _authToken));
    if (token.IsCancelled()) co_return false;
    try {
        VideoRetrieved.Raise(FirstOpportunity(response));
        co_return true;
    } catch (const std::runtime_error& failure) {
        OnVideoRetrieveError.Raise(failure.what());
    }
    co_return false;
}

void PlayerWonBridge::PrepareOpportunity(Opportunity opportunity) {
    if (std::exchange(_isPreparingVideo, true))
        return LogWarning("[PlayerWon] Already preparing video, skipping duplicate call");
    _opportunity = opportunity;
    _videoPlayer->url = opportunity.creativeUrl;
    _videoPlayer->Prepare();
}

void PlayerWonBridge::OnVideoPlayerPrepared() {
    _isPreparingVideo = false;
    VideoPrepared.Raise();
}

void PlayerWonBridge::OnVideoPlayerFailed(Text reason) {
    _isPreparingVideo = false;
    OnVideoRetrieveError.Raise(reason);
}

// ---- showing it

void PlayerWonBridge::PlayOpportunity(float audioVolume) {
    if (!_videoPlayer->IsPrepared()) return;
    CloseDisplay();
    _adDisplay = &VideoAdDisplay::Show(On(this, [this] { StopOpportunity(int(VideoAdAbortReason::Cancel)); }));
    _videoPlayer->SetTargetTexture(&_adDisplay->RenderTexture());
    _videoPlayer->SetVolume(std::clamp(audioVolume, 0.f, 1.f));
    _videoPlayer->Play();
    _reportedPercent = 0;
}

void PlayerWonBridge::CloseDisplay() {
    if (_adDisplay) _adDisplay->Owner().Destroy();
    _adDisplay = {};
}

void PlayerWonBridge::OnVideoStart() { VideoStarted.Raise(_authToken, _opportunity); }

void PlayerWonBridge::OnFrame() {
    if (_videoPlayer->IsPlaying()) CheckOpportunityProgress();
}

/// A quarter that went by between two frames is not reported.
void PlayerWonBridge::CheckOpportunityProgress() {
    constexpr int QUARTER = 25;
    const int percent = _videoPlayer->Frame() * 100 / _videoPlayer->FrameCount() / QUARTER * QUARTER;
    if (percent <= _reportedPercent) return;
    _reportedPercent = percent;
    VideoProgressChecked.Raise(_authToken, _opportunity, percent);
}

void PlayerWonBridge::OnVideoCompleted() {
    VideoFinished.Raise(_authToken, _opportunity);
    CloseDisplay();
}

void PlayerWonBridge::StopOpportunity(int reason) {
    const int seconds = int(_videoPlayer->Position());
    _videoPlayer->Stop();
    VideoAborted.Raise(_authToken, _opportunity, NameOfReason(reason), seconds);
    CloseDisplay();
}

// ---- reports to the provider

bool PlayerWonBridge::IsTokenAndOpportunityValid(Token token, Opportunity opportunity, std::string_view context) {
    if (token.empty())
        OnAuthorizationError.Raise(fmt::format("PlayerWonBridge {}: AuthorizationToken is null.", context));
    else if (opportunity.creativeUrl.empty())
        OnVideoRetrieveError.Raise(fmt::format("PlayerWonBridge {}: Opportunity is null.", context));
    return !token.empty() && !opportunity.creativeUrl.empty();
}

void PlayerWonBridge::OpportunityHasStarted(Token token, Opportunity opportunity) {
    if (IsTokenAndOpportunityValid(token, opportunity, "OpportunityHasStarted"))
        Report(VIDEO_START_URL, token, opportunity.receipt, "");
}

void PlayerWonBridge::OpportunityInProgress(Token token, Opportunity opportunity, int percent) {
    if (IsTokenAndOpportunityValid(token, opportunity, "OpportunityInProgress"))
        Report(VIDEO_PROGRESS_URL, token, opportunity.receipt, fmt::format("?p={}", percent));
}

void PlayerWonBridge::OpportunityHasCompleted(Token token, Opportunity opportunity) {
    if (IsTokenAndOpportunityValid(token, opportunity, "OpportunityHasCompleted"))
        Report(VIDEO_COMPLETE_URL, token, opportunity.receipt, "");
}

void PlayerWonBridge::OpportunityHasAborted(Token token, Opportunity opportunity, Text reason, int seconds) {
    if (IsTokenAndOpportunityValid(token, opportunity, "OpportunityHasAborted"))
        Report(VIDEO_ABORT_URL, token, opportunity.receipt, fmt::format("?reason={}&t={}", reason, seconds));
}

Flow PlayerWonBridge::Report(std::string path, std::string token, std::string receipt, std::string query) {
    HttpRequest request{.method = "PUT", .url = AddressOf(path + EncodeReceipt(receipt) + query), .body = token};
    const CancelToken cancellation = _cts.Token();
    const HttpResponse response = co_await Send(Authorized(std::move(request), token));
    if (!cancellation.IsCancelled() && !response.IsSuccess()) OnVideoPlayError.Raise(response.error);
}
