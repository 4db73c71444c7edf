#include "game/features/hangar/results/AfterBattleStatistic.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/common/localization/Localizer.h"
#include "game/common/scene/MiscTools.h"
#include "game/common/status/GameStage.h"
#include "game/features/ads/ThirdPartyAdsManager.h"
#include "game/features/ads/ThirdPartyAdsService.h"
#include "game/features/hangar/results/AfterBattleIncomeFrame.h"
#include "game/features/hangar/results/AfterBattleStatisticFrame.h"
#include "game/features/loading/NovaruSplashScreen.h"
#include "game/features/report/BattleServer.h"
#include "game/features/report/BattleStanding.h"
#include "game/features/social/ScreenshotSharing.h"
#include "game/features/sound/VoiceEventKey.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/profile/BattleStatistics.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/pages/GUIPager.h"

using namespace Novaru::Core::Enums;

COMPONENT(AfterBattleStatistic, _statisticFrame, _commonIncomeFrame, _vipIncomeFrame, _lblBattleResult,
          _lblWinnerReward, _lblWinnerRewardCurrency, _winnerReward, _lblNoIncome, _btnGetDoubleReward, _btnShare,
          _objectsActivatedIfVip, _objectsDisactivatedIfVip, _winObjects, _defeatObjects, _deathmatchColor, _winColor,
          _defeatColor, OnBtnOkMainClick, OnBtnBuyVipClick, OnBtnGetDoubleReward, OnShareButtonPress);

namespace {

const GameStage RESULTS("results", [](const engine::Container&) {
    return !NovaruSplashScreen::IsShowed() && GUIPager::ActivePageName() == AfterBattleStatistic::PAGE;
});

}  // namespace

void AfterBattleStatistic::OnWake() {
    Instance = this;
    _messageBrokerGlobal->Receive<Novaru::Global::Messages::VipStatusUpdatedMessage>().Subscribe(
        engine::On<&AfterBattleStatistic::ShowVipState>(this));
}

void AfterBattleStatistic::ShowVipState() {
    MiscTools::CheckBtnVipState(_objectsActivatedIfVip, _objectsDisactivatedIfVip, _profileInfo->IsPlayerVIP());
}

void AfterBattleStatistic::Show() {
    const Http::BattleResult& result = _battleServer->result;
    ShowVipState();
    ShowOutcome(result);
    constexpr PageOptions OPTIONS{.ShowBlackAlphaLayer = true};
    GUIPager::SetActivePage(PAGE, OPTIONS);
    GUIPager::ReturnTo(PAGE, OPTIONS);  // from the VIP shop and the bank

    BattleStatistics::CalcOverallBattleStatistics();
    ShowFigures(result);
    if (!result.isFetched) ShowOnceFetched();
}

void AfterBattleStatistic::ShowFigures(const Http::BattleResult& result) {
    _statisticFrame->FillStatisticFrame(result);
    ShowIncome(result);
    _lblNoIncome->SetActive(!_gameData->InBattle() && !_commonIncomeFrame->Owner().IsActive());
    ShowHideRewardButton(_isVideoOffered);
}

/// Fills the page with a result that comes late, unless the player has gone on to the main menu.
engine::Flow AfterBattleStatistic::ShowOnceFetched() {
    const Http::BattleResult& result = _battleServer->result;
    co_await engine::Until([&result] { return result.isFetched || GUIPager::ActivePageName() == GUIPager::MAIN_MENU; });
    if (!result.isFetched) co_return;
    ShowOutcome(result);
    ShowFigures(result);
}

void AfterBattleStatistic::ShowIncome(const Http::BattleResult& result) {
    _commonIncomeFrame->Init(result, false);
    _vipIncomeFrame->Init(result, true);
}

void AfterBattleStatistic::ShowDoubledIncome() {
    _battleServer->result.DoubleIncome();
    ShowOutcome(_battleServer->result);
    ShowIncome(_battleServer->result);
}

// ---- the outcome

void AfterBattleStatistic::ShowOutcome(const Http::BattleResult& result) {
    const Localizer& texts = *Localizer::Instance;
    _winnerReward->SetActive(false);
    MiscTools::SetObjectsActivity(_winObjects, false);
    MiscTools::SetObjectsActivity(_defeatObjects, false);
    _lblBattleResult->SetColor(_deathmatchColor);

    if (!result.isFetched && _gameData->InBattle())  // the battle's end is still being reported
        return _lblBattleResult->SetText(texts.GetText("lblResultNotFetched"));
    if (!result.isProperBattleEnd) return _lblBattleResult->SetText(texts.GetText("lblNotEndBattle"));
    if (!result.isEnoughPlayers) {
        _lblBattleResult->SetText(texts.GetText("lblNotEnoughPlayers"));
        if (result.award.value > 0) ShowWinnerReward(result);  // whatever the server has paid is shown
        return;
    }
    if (*BattleStanding::IsTeamBattle) return ShowTeamOutcome(result);

    // Who has left keeps his row, so the table may have more places than the room.
    const bool hasPlace = result.place < BattleStanding::LOST_OR_FLED;
    _lblBattleResult->SetText(hasPlace ? texts.GetText("lblAwardAfterBattle", result.place) : "");
    ShowWinnerReward(result);
}

void AfterBattleStatistic::ShowTeamOutcome(const Http::BattleResult& result) {
    const bool hasWon = BattleStanding::IsTeamAhead();
    _lblBattleResult->SetText(Localizer::Instance->GetText(hasWon ? "lblTeamWin" : "lblTeamLoose"));
    _lblBattleResult->SetColor(hasWon ? _winColor : _defeatColor);
    MiscTools::SetObjectsActivity(hasWon ? _winObjects : _defeatObjects, true);
    if (!hasWon) return;
    ShowWinnerReward(result);
    ProfileInfo::SetMoneySpecificColorIfCan(_lblWinnerReward.Get(), result.award);
}

void AfterBattleStatistic::ShowWinnerReward(const Http::BattleResult& result) {
    _winnerReward->SetActive(true);
    _lblWinnerReward->SetText(result.award.ValueFormat_N0());
    _lblWinnerRewardCurrency->SetImage(result.award.SpriteName());
    if (std::exchange(_playMoneySound, true)) return;  // the announcer has spoken already
    _messageBrokerGlobal->Publish(
        Novaru::Global::Messages::VoiceRequiredMessage{int(VoiceEventKey::AfterBattleStatistic)});
}

// ---- the buttons

void AfterBattleStatistic::Announce(ButtonType button, bool playMoneySound) {
    _messageBrokerHangar->Publish(Novaru::Hangar::Messages::AfterBattleStatisticPageMessage{button, playMoneySound});
}

bool AfterBattleStatistic::IsVideoReady() const {
    constexpr auto PLACEMENT = GamePlacementID::AfterBattle;
    const engine::Ref<ThirdPartyAdsService> service = _adsManager->GetServiceByGamePlacementID(PLACEMENT);
    return service && service->IsInitialized() && service->HasAdContentForGamePlacement(PLACEMENT, AdsType::Rewarded);
}

void AfterBattleStatistic::ShowHideRewardButton(bool isShown) {
    _isVideoOffered = isShown;
    _btnGetDoubleReward->SetActive(isShown && _commonIncomeFrame->Owner().IsActive() && IsVideoReady());
}

void AfterBattleStatistic::OnBtnGetDoubleReward() {
    if (IsVideoReady()) Announce(ButtonType::btnGetDoubleReward);
    else engine::LogWarning("Rewarded ad not ready or SDK not initialized");
}

void AfterBattleStatistic::OnShareButtonPress() {
    _btnShare->Share(Localizer::Instance->GetText("textBattleStatisticPost"));
}
