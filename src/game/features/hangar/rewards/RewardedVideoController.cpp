/*
 * Offers two rewarded videos in the hangar, plays them and has the server grant their rewards.
 * Offers go out as messages on the hangar's broker: the one after a battle is checked when the
 * profile has loaded or the ad services change, the one for a module in a loop that OnStart
 * begins. A click stores the offer in _state and shows the video, whose events come back to the
 * handlers here. The reward appears locally only after the server has accepted the report of a
 * watched video.
 */
#include "game/features/hangar/rewards/RewardedVideoController.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarBrokerMessages.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/features/ads/ThirdPartyAdsManager.h"
#include "game/features/ads/ThirdPartyAdsService.h"
#include "game/features/ads/VideoRefusals.h"
#include "game/features/hangar/results/AfterBattleStatistic.h"
#include "game/features/hangar/shops/Shop.h"
#include "game/features/hangar/shops/modules/ModuleShop.h"
#include "game/state/catalogue/units/UserVehicle.h"
#include "game/state/config/GameData.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/messagebox/Inform.h"
#include "game/ui/pages/GUIPager.h"

using namespace Novaru::Core::Network;
using engine::On;
using Novaru::Core::Enums::AdsType;
using Novaru::Core::UnitsData::Common::ModuleType;
using Novaru::Global::Messages::ProfileInfoLoadedFromServerMessage;

COMPONENT(RewardedVideoController);

namespace {

constexpr double PAUSE_AFTER_FAILED_LOAD = 1;  // seconds

/// These pages report their videos themselves.
bool IsReportedByItsPage() {
    // For these pages OnWatched sends no report and OnFailedToShow shows no message.
    const std::string page = GUIPager::ActivePageName();
    return page == "DailyBonus" || page == "WheelOfFortune";
}

}  // namespace

void RewardedVideoController::OnStart() {
    // The message comes before the profile's "Ads" are read.
    _messageBrokerGlobal->Receive<ProfileInfoLoadedFromServerMessage>().DelayedOneFrame().Subscribe(
        On<&RewardedVideoController::CheckAfterBattleScreenButton>(this));
    _adsManager->OnServicesChanged.Add(On<&RewardedVideoController::OnServicesChanged>(this));
    // Called once by hand as well, for services that were there before the subscription.
    OnServicesChanged();
    UpdateAsync();
}

engine::Ref<ThirdPartyAdsService> RewardedVideoController::Service(GamePlacementID placement) const {
    return _adsManager->GetServiceByGamePlacementID(placement);
}

void RewardedVideoController::OnServicesChanged() {
    // Without a service there is nothing to listen to yet; the next change of services runs this
    // again.
    if (const auto service = Service(GamePlacementID::Any)) {
        service->OnRewardedVideoFinished.AddOnce(On<&RewardedVideoController::OnWatched>(this));
        service->OnRewardedVideoClosed.AddOnce(On<&RewardedVideoController::OnClosed>(this));
        service->OnRewardedVideoFailedToShow.AddOnce(On<&RewardedVideoController::OnFailedToShow>(this));
    }
    CheckAfterBattleScreenButton();
}

void RewardedVideoController::Publish(GamePlacementID placement, bool hasContent) {
    _messageBrokerHangar->Publish(
        Novaru::Hangar::Messages::FromRewardedVideoControllerMessage{placement, AdsType::Rewarded, hasContent});
}

// ---- the offers

void RewardedVideoController::CheckAfterBattleScreenButton() {
    constexpr auto PLACEMENT = GamePlacementID::AfterBattle;
    const auto service = Service(PLACEMENT);
    // Nothing is published in these cases. A missing "show" counts as false here, while
    // IsDeliveryNear takes a missing one as true.
    if (!service || _isAfterBattleTaken || !_profileInfo->adsDict["afterBattleScreen"]["show"].BoolOr(false)) return;
    const bool hasVideo = service->HasAdContentForGamePlacement(PLACEMENT, AdsType::Rewarded);
    Publish(PLACEMENT, hasVideo);
    // The load is started without waiting for its result. The offer is published as available only
    // by a later call of this method that finds the video loaded.
    if (!hasVideo) static_cast<void>(service->WarmUpAdPlacementAsync(PLACEMENT, AdsType::Rewarded));
}

engine::Routine RewardedVideoController::UpdateAsync() {
    while (true) {
        // The video is prepared only if a delivery is near. A pass can last many frames, since
        // PrepareDeliveryVideo may wait for a load.
        Publish(GamePlacementID::ModuleDelivery, IsDeliveryNear() && co_await PrepareDeliveryVideo());
        co_await engine::NextFrame();
    }
}

bool RewardedVideoController::IsDeliveryNear() const {
    const engine::Json& offer = _profileInfo->adsDict["deliveryScreen"];
    if (!Shop::CurrentVehicle || !offer["show"].BoolOr(true)) return false;
    const VehicleUpgrades& upgrades = Shop::CurrentVehicle->Upgrades();
    // With "timeToShow" 60 and a module ready at 1000, the offer starts at 940: at 930 the
    // remaining 70 is too much, at 950 the remaining 50 is enough. A missing "timeToShow" counts
    // as 0, so the offer then waits until the ready time is reached.
    return upgrades.awaitedModule != ModuleType::None &&
           upgrades.moduleReadyTime - GameData::CurrentTimeStamp() <= double(offer["timeToShow"].IntegerOr(0));
}

engine::Task<bool> RewardedVideoController::PrepareDeliveryVideo() {
    constexpr auto PLACEMENT = GamePlacementID::ModuleDelivery;
    const auto service = Service(PLACEMENT);
    if (!service) co_return false;
    if (service->HasAdContentForGamePlacement(PLACEMENT, AdsType::Rewarded)) co_return true;
    // Takes the offer back before the wait, as listeners would otherwise keep the last published
    // value for as long as the load takes.
    Publish(PLACEMENT, false);
    const bool isReady = co_await service->WarmUpAdPlacementAsync(PLACEMENT, AdsType::Rewarded);
    // Without this pause, UpdateAsync would ask for the next load one frame after a failed one.
    if (!isReady) co_await engine::Seconds(PAUSE_AFTER_FAILED_LOAD);
    co_return isReady;
}

// ---- the videos

void RewardedVideoController::BtnDeliveryOnClick() {
    constexpr auto PLACEMENT = GamePlacementID::ModuleDelivery;
    const auto service = Service(PLACEMENT);
    // Checked again at the click, because the loop's last message may be out of date by now.
    if (!service || !service->IsInitialized() || !service->HasAdContentForGamePlacement(PLACEMENT, AdsType::Rewarded))
        return engine::LogWarning("Rewarded ad for delivery not ready or SDK not initialized");
    // The unit and its module are kept because the player's current vehicle may be another one
    // when the server's answer arrives; OnRewarded uses these values.
    _awaitingUnit = Shop::CurrentVehicleId();
    _awaitedModule = Shop::CurrentVehicle->Upgrades().awaitedModule;
    Play(State::Delivery, AdsRewardType::ModuleDeliver);
}

void RewardedVideoController::BtnAfterBattleScreenOnOnClick() {
    // Set before the video plays, so CheckAfterBattleScreenButton makes no further offer even if
    // the video then fails.
    _isAfterBattleTaken = true;
    Play(State::AfterBattle, AdsRewardType::BattleX2);
}

void RewardedVideoController::Play(State state, AdsRewardType type) {
    // Must be set before the video is shown, since Report, WithdrawOffer and OnRewarded all go by
    // it.
    _state = state;
    if (const auto service = Service(GamePlacementID::Any)) service->ShowRewardedVideo(type);
    else OnFailedToShow();
}

engine::Flow RewardedVideoController::OnWatched() {
    if (IsReportedByItsPage()) co_return;
    // The reward is shown only after the server's consent; a refusal is passed on to the player
    // with the server's error.
    const auto answer = co_await _networkProcessor->Ask(Report("/ads/watching/finished"), UntilDestroyed());
    if (answer) OnRewarded();
    else VideoRefusals::Tell(answer.error());
}

void RewardedVideoController::OnClosed() {
    WithdrawOffer();
    _networkProcessor->EnqueueRequest(Report("/ads/watching/canceled"));
}

void RewardedVideoController::OnFailedToShow() {
    WithdrawOffer();
    if (!IsReportedByItsPage()) Novaru::MessageBox::Inform("lblNoVideo");
}

void RewardedVideoController::WithdrawOffer() {
    // The delivery offer needs no withdrawal here, because UpdateAsync keeps publishing its state.
    if (_state == State::AfterBattle) Publish(GamePlacementID::AfterBattle, false);
}

ServerSystem::NetworkRequestWithContent RewardedVideoController::Report(std::string route) const {
    auto request = ServerSystem::NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, std::move(route));
    request.AddField("screen", _state == State::AfterBattle ? "afterBattle" : "delivery");
    return request;
}

void RewardedVideoController::OnRewarded() {
    if (_state == State::AfterBattle && AfterBattleStatistic::Instance)
        AfterBattleStatistic::Instance->ShowDoubledIncome();
    // Only a delivery goes on from here, to hand the stored module to the stored unit if that
    // vehicle is still found.
    if (_state != State::Delivery) return Publish(GamePlacementID::AfterBattle, false);
    if (UserVehicle* unit = Shop::TryGetVehicle(_awaitingUnit))
        ModuleShop::Instance->ModuleReceived(*unit, _awaitedModule);
}
