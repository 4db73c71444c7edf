#pragma once
#include "game/features/ads/ThirdPartyAdsService.h"
#include "platform/ads/AdMediation.h"

class GameData;
namespace Novaru::AppTrackingTransparency {
class AppTrackingTransparency;
}

/// Shows advertisements through the mediation kit, which picks each one from many networks.
class ApplovinMaxAdsService final : public ThirdPartyAdsService {
public:
    Novaru::Core::Enums::TypeAdsService AdsServiceType() const override {
        return Novaru::Core::Enums::TypeAdsService::ApplovinMax;
    }
    bool Initialize(const ::AdsVideoSetting& setting, const engine::CancelToken& token) override;
    bool IsInitialized() const override { return _isInitialized; }
    void Terminate() override;

    bool HasAdContentForGamePlacement(GamePlacementID placement, AdsType type) const override;
    engine::Task<bool> WarmUpAdPlacementAsync(GamePlacementID placement, AdsType type) override;
    /// Only rewarded videos; `ShowInterstitial` shows the others.
    engine::Task<bool> ShowAdForGamePlacementAsync(GamePlacementID placement, AdsType type) override;

    void ShowRewardedVideo(AdsRewardType type) override;
    void ShowInterstitial() override;
    bool IsInterstitialOnScreen() const override { return _isInterstitialOnScreen; }

private:
    /// The state of one rewarded video, kept until the next one is requested. The kit may report an event twice.
    struct Video {
        engine::Completion<> displayed = {};
        engine::Completion<bool> outcome = {};  // whether the reward is earned
        bool isRewarded = false, isOver = false;
    };

    engine::Flow Start(std::string sdkKey, engine::CancelToken token);
    void OnSdkInitialized();
    engine::Flow AskForConsent();
    bool IsConsentPromptRequired() const;
    void Preload();

    const std::string& AdUnitFor(AdsType type) const;
    void Load(platform::AdKind kind, const std::string& adUnit);
    void GiveInterstitialUp() { ReportClosing(false); }

    void OnAdEvent(const platform::AdEvent& event);
    void OnInterstitialEvent(platform::AdEvent::What what);
    void OnRewardedEvent(platform::AdEvent::What what);

    engine::Inject<platform::AdMediation> _mediation;
    engine::Inject<Novaru::AppTrackingTransparency::AppTrackingTransparency> _appTracking;
    engine::Inject<GameData> _gameData;

    bool _isInitialized = false, _isInterstitialOnScreen = false;
    mutable std::map<std::string, engine::Date> _readySince;  // by ad unit; saves asking the kit in each frame
    std::map<std::string, engine::Completion<bool>> _loads;   // the loads in progress, by ad unit
    std::optional<Video> _video;
};
