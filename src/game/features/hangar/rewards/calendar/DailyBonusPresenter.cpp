/*
 * Runs the daily bonus between the page, the server and the ad service. Messages and timer ticks
 * open the page, and while it is shown a poll looks for a video and shows or hides its button. The
 * regular reward takes one request; the extra one takes a video, a report that it was watched and
 * then the same reward request with an additional field. _hasUnpaidVideo remembers a watched video
 * until its reward has been granted, so a failed request does not cost the player another viewing.
 */
#include "game/features/hangar/rewards/calendar/DailyBonusPresenter.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarBrokerMessages.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/logging/Log.h"
#include "game/features/ads/ThirdPartyAdsManager.h"
#include "game/features/ads/ThirdPartyAdsService.h"
#include "game/features/hangar/rewards/RewardFailure.h"
#include "game/features/hangar/rewards/calendar/DailyBattleBonusPage.h"
#include "game/state/network/requests/NetworkProcessorEx.h"

COMPONENT(Novaru::SubCore::DailyBattleBonus::DailyBonusPresenter);

namespace Novaru::SubCore::DailyBattleBonus {

using namespace Core::Network::ServerSystem;
using Core::Enums::AdsType;
using engine::On;
using Hangar::Messages::RightPanelButtonsMessage;

namespace {
constexpr const char* GET_BONUS_ROUTE = "/player/getDailyBattleBonus";
constexpr const char* ADS_FINISHED_ROUTE = "/ads/watching/finished";
constexpr const char* ADS_CANCELED_ROUTE = "/ads/watching/canceled";
constexpr auto PLACEMENT = Core::Enums::GamePlacementID::DailyBonusPage;
}  // namespace

void DailyBonusPresenter::Initialize(DailyBattleBonusPage& page, const DailyBattleBonusModel& model) {
    // Both are kept by address and must outlive the presenter. The subscriptions below also work
    // while the page is hidden, which is how it gets opened.
    _dailyBonusPage = &page;
    _dailyBonusModel = &model;
    _messageBrokerHangar->Receive<RightPanelButtonsMessage>()
        .Where(
            [](const auto& message) { return message.Button == RightPanelButtonsMessage::ButtonType::btnDailyBonus; })
        .Subscribe(On<&DailyBattleBonusPage::OpenOrUpdatePage>(&page));
    _messageBrokerGlobal->Receive<Global::Messages::HangarTimerTickMessage>().Subscribe(
        On<&DailyBonusPresenter::OnTimerTick>(this));
}

void DailyBonusPresenter::OnTimerTick() {
    _dailyBonusPage->UpdateMenuButton();
    // Checked at each tick, so the page comes back as long as a reward is waiting. An active page
    // is left out because OpenOrUpdatePage would rebuild its cells every time.
    if (_dailyBonusModel->IsDailyBonusAvailable() && !DailyBattleBonusPage::IsActivePage())
        _dailyBonusPage->OpenOrUpdatePage();
}

engine::Flow DailyBonusPresenter::TakeDailyBonus(engine::CancelToken token, bool isAdsWatched) {
    auto request = NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, GET_BONUS_ROUTE);
    request.AddField("playerId", _profileInfo->profileId);
    // The field is sent only for the extra reward. In that case the video button has been switched
    // off already by ShowAdsAndTakeDailyBonus.
    if (isAdsWatched) request.AddField("isAdsWatched", 1);
    else _dailyBonusPage->SetPushedButtonState(false, false);

    if (!co_await _networkProcessor->Ask(request, token)) {
        // Switches on the button that was used. _hasUnpaidVideo stays set, so a later try can skip
        // the video.
        _dailyBonusPage->SetPushedButtonState(isAdsWatched, true);
        _dailyBonusPage->GoToMainMenu();
        Core::Analysis::Log::Error("Failed to obtain daily bonus", true);
        co_return ShowRewardFailure();
    }
    if (isAdsWatched) {
        // Cleared only now that the server has granted the reward; the next one needs a new video.
        _hasUnpaidVideo = false;
        _dailyBonusPage->UpdateAdsDailyBonusButton(false);
    }
    _dailyBonusPage->GoToMainMenu();
}

// ---- the video

engine::Ref<ThirdPartyAdsService> DailyBonusPresenter::AdsService() const {
    // Looked up for each use, since services can appear later. The result may be null, which
    // callers check.
    return _adsManager->GetServiceByGamePlacementID(PLACEMENT);
}

bool DailyBonusPresenter::IsAdsContentReady() const {
    const engine::Ref<ThirdPartyAdsService> service = AdsService();
    return service && service->HasAdContentForGamePlacement(PLACEMENT, AdsType::Rewarded) && service->AdsVideoSetting &&
           service->AdsVideoSetting->IsBattleBonusEnabled;
}

void DailyBonusPresenter::StartAdsStatusUpdating() {
    // Ends an earlier poll first, so that two do not run side by side.
    StopAdsStatusUpdating();
    _adsStatusCheckDisposable.Add(engine::Interval(1).Subscribe(On<&DailyBonusPresenter::UpdateAdsStatus>(this)));
}

engine::Flow DailyBonusPresenter::UpdateAdsStatus() {
    // A load can last longer than the interval, so ticks that arrive meanwhile are dropped.
    if (_isAdsStatusUpdating) co_return;
    const auto isAtHand = [this] { return _hasUnpaidVideo || IsAdsContentReady(); };
    // Settled means that polling has no more to do: there is no bonus to offer, or a video is at
    // hand. An unpaid video counts even if no other is loaded.
    bool isSettled = !_dailyBonusModel->IsAdsBonusAvailable() || isAtHand();
    const engine::Ref<ThirdPartyAdsService> service = AdsService();  // which may be none yet
    if (!isSettled && service) {
        _isAdsStatusUpdating = true;
        // Clears the flag at the end of this block however it is left; otherwise all later ticks
        // would be dropped.
        const engine::Finally allowNext([this] { _isAdsStatusUpdating = false; });
        isSettled = co_await service->WarmUpAdPlacementAsync(PLACEMENT, AdsType::Rewarded);
    }
    if (isSettled) StopAdsStatusUpdating();
    // Asked again instead of using isSettled, which is also true when there is no bonus, and
    // because the profile may have changed during the load.
    _dailyBonusPage->UpdateAdsDailyBonusButton(_dailyBonusModel->IsAdsBonusAvailable() && isAtHand());
}

engine::Flow DailyBonusPresenter::ShowAdsAndTakeDailyBonus(engine::CancelToken token) {
    const engine::Ref<ThirdPartyAdsService> service = AdsService();
    if (!service) co_return;
    _dailyBonusPage->SetPushedButtonState(true, false);
    // A video that was watched but not yet paid for is not shown again; the flow goes straight to
    // the report.
    if (!_hasUnpaidVideo) _hasUnpaidVideo = co_await service->ShowAdForGamePlacementAsync(PLACEMENT, AdsType::Rewarded);
    // The wait may outlast the page, so this comes before the page or the network is used.
    if (token.IsCancelled()) co_return;
    if (!_hasUnpaidVideo) {
        _networkProcessor->EnqueueRequest(VideoReport(ADS_CANCELED_ROUTE), {}, token);
        co_return _dailyBonusPage->SetPushedButtonState(true, true);
    }
    // The reward is requested only after the server has accepted the report. If the report fails,
    // the button is switched on again and the next click repeats the report without a video.
    if (co_await _networkProcessor->Ask(VideoReport(ADS_FINISHED_ROUTE), token)) TakeDailyBonus(token, true);
    else _dailyBonusPage->SetPushedButtonState(true, true);
}

NetworkRequestWithContent DailyBonusPresenter::VideoReport(std::string route) const {
    auto request = NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, std::move(route));
    request.AddField("screen", "dailyBattleBonus");
    return request;
}

}  // namespace Novaru::SubCore::DailyBattleBonus
