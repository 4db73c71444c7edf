/*
 * Starts the mediation kit late, settles the consent question and then loads the configured ad
 * units ahead of use. The kit answers through OnAdEvent, which completes the load in progress or
 * passes the event to the interstitial or the rewarded video. Interstitials report their end
 * through the closing callback; a rewarded video ends both in events and in the result of an
 * awaited task. Ready times, loads and the one video are shared by these paths, and both ways of
 * showing first drop the ready time of their unit.
 */
#include "game/features/ads/ApplovinMaxAdsService.h"

#include "game/common/logging/Log.h"
#include "game/features/ads/AppTrackingTransparency.h"
#include "game/features/ads/ThirdPartyAdsManager.h"
#include "game/features/loading/NovaruSplashScreen.h"
#include "game/state/config/GameData.h"
#include "game/state/project/IHangar.h"
#include "game/state/project/ProjectData.h"

using engine::On;
using Novaru::Core::Enums::PlacementType;
using platform::AdKind;
using enum platform::AdEvent::What;

namespace {

constexpr double SECONDS_AFTER_HANGAR = 5, SECONDS_AFTER_LAUNCH = 10;
constexpr double LOAD_TIMEOUT = 15, DISPLAY_TIMEOUT = 10;  // seconds
constexpr std::chrono::minutes CACHE_EXPIRY{15};
constexpr std::int64_t CONSENT_REQUIRED_FROM = 1'705'363'200;  // 16 January 2024

}  // namespace

// ---- the start

bool ApplovinMaxAdsService::Initialize(const ::AdsVideoSetting& setting, const engine::CancelToken& token) {
    // The manager sets the device flag before it creates services; a false result here makes it
    // discard this one.
    if (!*ThirdPartyAdsManager::IsThisDeviceForAppLovin || setting.SecretKey.empty()) return false;
    AdsVideoSetting = setting;
    for (const PlacementType slot : {PlacementType::Interstitial, PlacementType::Rewarded1})
        if (!setting.AdsPlacements.contains(slot))
            engine::LogError("ApplovinMaxAdsService: Placement type {} is empty.", engine::NameOf(slot));
    // Start only begins here, so IsInitialized stays false until the kit has reported.
    Start(setting.SecretKey, token);
    return true;
}

/// Waits until the hangar has started, so as not to slow that down.
engine::Flow ApplovinMaxAdsService::Start(std::string sdkKey, engine::CancelToken) {
    co_await engine::Until([] { return bool(IHangar::Current); });
    co_await engine::Seconds(SECONDS_AFTER_HANGAR);
    // With the hangar up at second 3, the pause ends at 8 and this line waits until 10; with the
    // hangar up at 20, the start comes at 25.
    co_await engine::Until([] { return engine::Time().real > SECONDS_AFTER_LAUNCH; });
    if (_mediation->IsInitialized()) co_return OnSdkInitialized();  // by the service that this one replaces
    _mediation->onInitialized.Add(On<&ApplovinMaxAdsService::OnSdkInitialized>(this));
    _mediation->Initialize(std::move(sdkKey));
}

void ApplovinMaxAdsService::OnSdkInitialized() {
    // A second report would subscribe OnAdEvent twice and ask for consent again.
    if (std::exchange(_isInitialized, true)) return;
    _mediation->onAdEvent.Add(On<&ApplovinMaxAdsService::OnAdEvent>(this));
    _appTracking->ReceiveStatus(On<&ApplovinMaxAdsService::AskForConsent>(this));
}

/// The question waits for the hangar: nothing shall lie over a battle.
engine::Flow ApplovinMaxAdsService::AskForConsent() {
    if (!IsConsentPromptRequired()) co_return Preload();
    co_await engine::Until([] { return IHangar::Current && !NovaruSplashScreen::IsShowed(); });
    _mediation->ShowConsentPrompt(On<&ApplovinMaxAdsService::Preload>(this));
}

bool ApplovinMaxAdsService::IsConsentPromptRequired() const {
    const auto isInForce = [this] {
        // Without server data the date is not consulted and consent counts as required.
        return !_gameData->ServerDataReceived() ||
               Novaru::ProjectLayer::ProjectData::CorrectedCurrentTimeStamp().seconds >= CONSENT_REQUIRED_FROM;
    };
    return _mediation->IsInConsentRegion() && !_mediation->HasUserConsent() && isInForce();
}

void ApplovinMaxAdsService::Preload() {
    for (const auto& [slot, adUnit] : AdsVideoSetting->AdsPlacements)
        if (slot != PlacementType::None)
            Load(slot == PlacementType::Interstitial ? AdKind::Interstitial : AdKind::Rewarded, adUnit);
}

void ApplovinMaxAdsService::Terminate() {
    _isInitialized = false;
    _readySince.clear();
}

// ---- content

/// Empty if the options name none.
const std::string& ApplovinMaxAdsService::AdUnitFor(AdsType type) const {
    static const std::string NONE;
    if (!AdsVideoSetting || (type != AdsType::Interstitial && type != AdsType::Rewarded)) return NONE;
    const auto& units = AdsVideoSetting->AdsPlacements;
    const auto found =
        units.find(type == AdsType::Interstitial ? PlacementType::Interstitial : PlacementType::Rewarded1);
    return found == units.end() ? NONE : found->second;
}

static AdKind KindOf(Novaru::Core::Enums::AdsType type) {
    return type == Novaru::Core::Enums::AdsType::Rewarded ? AdKind::Rewarded : AdKind::Interstitial;
}

bool ApplovinMaxAdsService::HasAdContentForGamePlacement(GamePlacementID, AdsType type) const {
    const std::string& adUnit = AdUnitFor(type);
    if (!_isInitialized || adUnit.empty()) return false;
    const auto known = _readySince.find(adUnit);
    // A yes is remembered for 15 minutes, a no is not: ready at 12:00, the kit is asked again from
    // 12:15 on, or sooner once showing has erased the entry.
    if (known != _readySince.end() && engine::Now() - known->second < CACHE_EXPIRY) return true;
    const bool isReady = _mediation->IsReady(KindOf(type), adUnit);
    if (isReady) _readySince[adUnit] = engine::Now();
    return isReady;
}

void ApplovinMaxAdsService::Load(AdKind kind, const std::string& adUnit) {
    // An entry means that a load is running, so a second request for the unit joins it instead of
    // calling the kit again.
    if (_loads.try_emplace(adUnit).second) _mediation->Load(kind, adUnit);
}

engine::Task<bool> ApplovinMaxAdsService::WarmUpAdPlacementAsync(GamePlacementID, AdsType type) {
    const std::string adUnit = AdUnitFor(type);
    if (!_isInitialized || adUnit.empty()) co_return false;
    if (_mediation->IsReady(KindOf(type), adUnit)) co_return true;
    Load(KindOf(type), adUnit);
    // Held apart from the map, because OnAdEvent removes the entry before it sets the answer.
    const engine::Completion<bool> load = _loads.at(adUnit);
    const bool isAnswered = co_await engine::AnyOf(load, engine::Seconds(LOAD_TIMEOUT)) == 0;
    // Without this, a load that the kit never answers would bar Load from trying the unit again.
    if (!isAnswered) _loads.erase(adUnit);
    co_return isAnswered&& load.Take();
}

// ---- showing

void ApplovinMaxAdsService::ShowInterstitial() {
    if (!HasAdContentForGamePlacement(GamePlacementID::CommonInterstitial, AdsType::Interstitial))
        return ReportClosing(false);
    const std::string& adUnit = AdUnitFor(AdsType::Interstitial);
    _readySince.erase(adUnit);
    // Set before Show, so that an event raised within that call can still stop it. If no event
    // comes within 10 seconds, the closing is reported as not shown.
    engine::CallLater(On<&ApplovinMaxAdsService::GiveInterstitialUp>(this), DISPLAY_TIMEOUT);
    _mediation->Show(AdKind::Interstitial, adUnit);
}

void ApplovinMaxAdsService::ShowRewardedVideo(AdsRewardType) {
    if (!HasRewardedVideos()) return OnRewardedVideoFailedToShow.Raise();
    static_cast<void>(ShowAdForGamePlacementAsync(GamePlacementID::Any, AdsType::Rewarded));
}

engine::Task<bool> ApplovinMaxAdsService::ShowAdForGamePlacementAsync(GamePlacementID placement, AdsType type) {
    if (type != AdsType::Rewarded || !co_await WarmUpAdPlacementAsync(placement, type)) co_return false;
    // Checked after the wait, as another video may have started meanwhile. The reward alone does
    // not free the place; isOver does.
    if (_video && !_video->isOver) co_return false;
    Video video;
    _video = video;
    _readySince.erase(AdUnitFor(type));
    _mediation->Show(AdKind::Rewarded, AdUnitFor(type));
    // Index 2 is the timeout, handled like a failure from the kit, which settles the outcome
    // awaited below. Waiting for the outcome as well ends this early when the display fails.
    if (co_await engine::AnyOf(video.displayed, video.outcome, engine::Seconds(DISPLAY_TIMEOUT)) == 2)
        OnRewardedEvent(DisplayFailed);
    co_return co_await video.outcome;
}

// ---- the kit's events

void ApplovinMaxAdsService::OnAdEvent(const platform::AdEvent& event) {
    if (event.what == Loaded || event.what == LoadFailed) {
        // An answer without an entry, such as one that comes after the timeout, is dropped.
        if (auto load = _loads.extract(event.adUnit)) load.mapped().Set(event.what == Loaded);
    } else if (event.adUnit == AdUnitFor(AdsType::Interstitial)) {
        OnInterstitialEvent(event.what);
    } else if (event.adUnit == AdUnitFor(AdsType::Rewarded)) {
        OnRewardedEvent(event.what);
    }
}

void ApplovinMaxAdsService::OnInterstitialEvent(platform::AdEvent::What what) {
    engine::StopCalling(On<&ApplovinMaxAdsService::GiveInterstitialUp>(this));
    _isInterstitialOnScreen = what == Displayed;
    if (what != Displayed) Load(AdKind::Interstitial, AdUnitFor(AdsType::Interstitial));
    // Only a failed display reports false here, on which the manager tries the next network.
    ReportClosing(what != DisplayFailed);
}

void ApplovinMaxAdsService::OnRewardedEvent(platform::AdEvent::What what) {
    if (!_video) return;
    if (what == Displayed) return _video->displayed.Set();
    if (what == RewardReceived) {
        if (std::exchange(_video->isRewarded, true)) return;
        _video->outcome.Set(true);
        return OnRewardedVideoFinished.Raise();
    }
    if (std::exchange(_video->isOver, true)) return;
    _video->outcome.Set(false);
    Load(AdKind::Rewarded, AdUnitFor(AdsType::Rewarded));
    // A video that ends after its reward raises neither event, since OnRewardedVideoFinished has
    // been raised already.
    if (what == DisplayFailed) OnRewardedVideoFailedToShow.Raise();
    else if (!_video->isRewarded) OnRewardedVideoClosed.Raise();
}
