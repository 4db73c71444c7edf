#pragma once
#include "engine/Engine.h"
#include "game/common/ads/AdsType.h"
#include "game/common/ads/GamePlacementID.h"
#include "game/common/exchange/Services.h"
#include "game/features/ads/AdsRewardType.h"
#include "game/features/ads/AdsShowingMode.h"
#include "game/state/catalogue/ads/AdsVideoSetting.h"

/// One advertising network. The AdsServiceFactory makes it for one start, and the ThirdPartyAdsManager keeps it. A load
/// of the profile may replace it: hold it as an engine::Ref, and ask the manager again.
class ThirdPartyAdsService : public engine::Service {
public:
    using GamePlacementID = Novaru::Core::Enums::GamePlacementID;
    using AdsType = Novaru::Core::Enums::AdsType;

    /// When the game server lets the network show full-screen advertisements.
    struct AdsSettings {
        /// Reads the network's part of the options. Throws for a value that is no flag.
        static AdsSettings Parse(const engine::Json& settings);

        AdsShowingMode ShowingMode = AdsShowingMode::Nowhere;
    };

    virtual Novaru::Core::Enums::TypeAdsService AdsServiceType() const = 0;
    /// Begins the start; false if the network can't be used. `IsInitialized` may follow much later. The token ends only
    /// the start's own waits.
    virtual bool Initialize(const ::AdsVideoSetting& setting, const engine::CancelToken& token) = 0;
    /// Whether the network can load and show now.
    virtual bool IsInitialized() const = 0;
    /// Stops the network. The object is destroyed next.
    virtual void Terminate() = 0;

    bool HasRewardedVideos() const { return HasAdContentForGamePlacement(GamePlacementID::Any, AdsType::Rewarded); }
    virtual bool HasAdContentForGamePlacement(GamePlacementID, AdsType) const { return false; }
    /// Prepares the placement; true if an advertisement can be shown there.
    virtual engine::Task<bool> WarmUpAdPlacementAsync(GamePlacementID, AdsType) { return Refusal(); }
    /// True if the advertisement was shown to its end, so that a reward is earned.
    virtual engine::Task<bool> ShowAdForGamePlacementAsync(GamePlacementID, AdsType) { return Refusal(); }

    /// Shows a video if one is ready. The events below report its end. `OnRewardedVideoClosed` is raised only for a
    /// video that has not earned its reward yet.
    virtual void ShowRewardedVideo(AdsRewardType type);
    engine::Event<> OnRewardedVideoFailedToShow, OnRewardedVideoFinished, OnRewardedVideoClosed;

    /// Shows a full-screen advertisement. Each attempt ends with a report, also if there is nothing to show.
    virtual void ShowInterstitial() { ReportClosing(false); }
    /// May still be true after the report, which some networks make as soon as the advertisement appears.
    virtual bool IsInterstitialOnScreen() const { return false; }
    /// Sets the callback for the next attempt's report, which says whether the advertisement was shown.
    void SetClosingCallback(const engine::Callback<bool>& callback) { _closingCallback = callback; }

    const AdsSettings& Settings() const { return _settings; }
    void Setup(const AdsSettings& settings);

    /// The network's record in the game server's options; empty before its start.
    std::optional<::AdsVideoSetting> AdsVideoSetting;

protected:
    using Service::Initialize;

    /// Only the first report after each SetClosingCallback is passed on, as networks may report a showing more than
    /// once.
    void ReportClosing(bool adShowed) { std::exchange(_closingCallback, {})(adShowed); }

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;

private:
    static engine::Task<bool> Refusal() { co_return false; }

    AdsSettings _settings;
    engine::Callback<bool> _closingCallback;
};
