/*
 * Runs the panel's clock and the offer to prolong the battle. Each frame the remaining time is
 * read, and the label is written only when the second has changed. The warning starts two
 * routines, one that blinks the clock and one that pulses the button, and its end stops both and
 * restores the look they changed. A click pays from the wallet first and only then tells the
 * server and the battle's clock.
 */
#include "engine/interface/Ui.h"
#include "game/common/localization/Localizer.h"
#include "game/features/battle/core/BattleClock.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/core/BattleWallet.h"
#include "game/features/battle/hud/TopPanelValues.h"
#include "game/features/battle/sound/BattleSoundManager.h"
#include "game/features/report/BattleServer.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/profile/ProfileInfo.h"

using namespace Novaru::Core::Prices::Common;

namespace {
constexpr int SECONDS_PER_MINUTE = 60;
constexpr float CLOCK_BLINK_SECONDS = .4f;

int ProlongPrice() { return BattleController::Instance->Clock().CurrentProlongPrice(); }
}  // namespace

void TopPanelValues::StartClock() {
    _isClockRunning = !_profileInfo->IsBattleTutorial();
    _timer->Owner().Parent()->SetActive(_isClockRunning);  // with its plate
}

void TopPanelValues::OnFrame() {
    if (_isClockRunning && BattleController::Instance) ShowTime();
}

void TopPanelValues::ShowTime() {
    const int remaining = BattleController::TimeRemaining();
    // A negative time leaves the old text. The previous value starts at -1, so the first valid
    // time is always written; 125 seconds become 02:05.
    if (remaining < 0 || std::exchange(_prevTimeRemaining, remaining) == remaining) return;
    _timer->SetText(fmt::format("{:02}:{:02}", remaining / SECONDS_PER_MINUTE, remaining % SECONDS_PER_MINUTE));
    if (_goldRushTimer) _goldRushTimer->SetText(_timer->Text());
}

void TopPanelValues::ShowCriticalTime(bool isShown, int price) {
    const Localizer& localizer = *Localizer::Instance;
    const int minutes = engine::ToInt(_gameData->rules.prolongTimeAddition / SECONDS_PER_MINUTE);
    _lblProlongGamePrice->SetText(std::to_string(price));
    _lblProlongGamePrompt->SetText(
        localizer.GetText("lblProlongGamePrompt", minutes, localizer.GetText("TimeMinutes")));
    // The labels above are refreshed even if the warning already shows, so a new price appears
    // without restarting the routines.
    if (std::exchange(_criticalTime, isShown) == isShown) return;

    if (isShown) {
        _clockBlink = BlinkClock();
        _prolongPulse = PulseProlongButton();
        return;
    }
    _clockBlink.Stop();
    _prolongPulse.Stop();
    // The blinking may have been stopped in its dark half, so the clock must be made opaque again.
    _timer->Owner().SetAlpha(1);
    _timer->SetColor(_normTimerColor);
    _btnProlongGame->SetActive(false);
}

engine::Routine TopPanelValues::BlinkClock() {
    _timer->SetColor({.96f, .424f, .216f});
    for (bool isLit = true;; isLit = !isLit) {
        _timer->Owner().SetAlpha(isLit ? 1 : 0);
        co_await engine::Seconds(CLOCK_BLINK_SECONDS);
    }
}

/// Shows the button for as long as the player can pay.
engine::Routine TopPanelValues::PulseProlongButton() {
    if (!IsUserCanBuyProlongation()) co_return;
    _btnProlongGame->SetActive(true);
    _timer->SetColor({1, 0, 0});
    const float least = _prolongGameAnimationMinAlpha, swing = _prolongGameAnimationMaxAlpha;
    for (float phase = least; IsUserCanBuyProlongation();) {
        phase = std::fmod(phase + float(engine::Time().delta) / _prolongButtonBlinkTime, 2 * swing);
        // The phase runs from 0 to twice the swing, and the absolute value folds it into a rise
        // and a fall. With .3 and .7 the alpha moves between .3 and 1, and a full pulse takes 1.4
        // seconds at a blink time of 1.
        _sprProlongGame->SetAlpha(swing - std::abs(phase - swing) + least);
        co_await engine::NextFrame();
    }
    _btnProlongGame->SetActive(false);
}

bool TopPanelValues::IsUserCanBuyProlongation() const {
    return _profileInfo->CanBuy(Price(ProlongPrice(), PriceCurrency::Gold));
}

void TopPanelValues::OnProlongGameClick() {
    // The price is read once, so the wallet and the server get the same sum.
    const int price = ProlongPrice();
    if (!BattleWallet::Instance->SpendGold(price)) return;
    BattleSoundManager::PlayClick();
    _battleServer->BuyGameProlongation(price);
    BattleController::Instance->Clock().ProlongGameForMoney();
}
