#pragma once
#include "game/features/ads/AdsVideoLoadDelayManager.h"
#include "game/features/ads/ThirdPartyAdsService.h"
#include "game/features/ads/playerwon/PlayerWonBridge.h"

/// The network of the video provider: loads one video at a time, and shows it with the music turned down. It gets a
/// token from the game server, and renews it before it expires.
class PlayerWonAdsService final : public ThirdPartyAdsService {
public:
    /// Seconds before a token's end at which it is renewed.
    static constexpr int TIME_BEFORE_TOKEN_EXPIRATION = 3599;
    static constexpr double SHORTEST_RENEWAL_PERIOD = 60;
    /// A video whose playback has not advanced for this many seconds has failed.
    static constexpr double LONGEST_STANDSTILL = 10;

    Novaru::Core::Enums::TypeAdsService AdsServiceType() const override {
        return Novaru::Core::Enums::TypeAdsService::PlayerWon;
    }
    bool Initialize(const ::AdsVideoSetting& setting, const engine::CancelToken& token) override;
    bool IsInitialized() const override { return _isInitialized; }
    void Terminate() override;

    /// A video serves every placement of its kind.
    bool HasAdContentForGamePlacement(GamePlacementID, AdsType type) const override { return _loadedVideoType == type; }
    engine::Task<bool> WarmUpAdPlacementAsync(GamePlacementID, AdsType type) override { return WarmUp(type); }
    engine::Task<bool> ShowAdForGamePlacementAsync(GamePlacementID, AdsType type) override { return Show(type); }
    void ShowInterstitial() override { ShowAndReport(AdsType::Interstitial); }
    void ShowRewardedVideo(AdsRewardType type) override;

protected:
    void OnInjected() override;

private:
    void Start(const engine::CancelToken& token);
    engine::Flow YieldedStartAsync(engine::CancelToken token);
    void EndStart();
    void EulaAcceptedMessageHandler();
    /// If false, the bridge's events belong to another service.
    bool IsWorking() const { return _isInitialized || _isInitializationInProgress; }

    void OnSuccessfulAuthorization(const PlayerWonAuthorizationData& data);
    engine::Flow RenewAuthorization(double seconds, engine::CancelToken token);

    // These continue after the service is destroyed, so that their callers still get a result.
    engine::Task<bool> WaitForInitializationAsync(engine::Outlives = {});
    engine::Task<bool> WarmUp(AdsType type, engine::Outlives = {});
    engine::Task<bool> Show(AdsType type, engine::Outlives = {});
    engine::Flow ShowAndReport(AdsType type, engine::Outlives = {});

    void Play();
    engine::Flow WatchForStandstill();
    void OnVideoCompleted() { EndShow(true); }
    void OnVideoAborted() { EndShow(false); }
    void EndShow(bool isWatched);

    void LogAdsError(const std::string& message);
    void LogAdsWarning(const std::string& message);

    engine::Inject<PlayerWonBridge> _playerWonBridge;
    engine::CancelSource _cts, _authorizationDispose;
    std::optional<engine::Completion<bool>> _initializationTcs;
    bool _isInitialized = false, _isInitializationInProgress = false, _isVideoLoadingInProgress = false;
    AdsVideoLoadDelayManager _videoLoadDelayManager{4, 3, 2};
    AdsType _loadedVideoType = AdsType::None;
    AdsType _shownVideoType = AdsType::None;
    std::optional<engine::Completion<bool>> _show;  // while a video is shown
    float _currentMusicVolume = 0;
};
