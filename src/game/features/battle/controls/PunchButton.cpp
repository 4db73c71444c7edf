/*
 * Turns an offer into a visible button and a strike into a gradually filling sprite.
 * SetActivePunchButton sets whose button it is and for how long. A click sends OnPunchActivated,
 * which comes back here through the dispatcher and starts the cooldown. OnFrame then hides the
 * button or advances the fill.
 */
#include "game/features/battle/controls/PunchButton.h"

#include "engine/interface/Ui.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/hud/BattleGUI.h"
#include "game/features/battle/input/HintManager.h"
#include "game/features/events/Dispatcher.h"
#include "game/state/catalogue/consumables/ConsumableInfo.h"
#include "game/state/config/GameData.h"

using engine::On;

COMPONENT(PunchButton, _button, _reloadSprite, _hintManager, OnClick);

namespace {
constexpr int PUNCH_CONSUMABLE_ID = 4;
constexpr double OFFER_SECONDS = 3;
}  // namespace

/// It subscribes before any soldier does, and so still sees the readiness that he clears.
void PunchButton::OnWake() {
    SetShown(false);
    Dispatcher::Subscribe(EventId::OnPunchActivated, On<&PunchButton::OnPunchActivated>(this));
    Dispatcher::Subscribe(EventId::TankKilled, On<&PunchButton::OnTankKilled>(this));
    Dispatcher::Subscribe(EventId::SetActivePunchButton, On<&PunchButton::SetActivePunchButton>(this));
}

void PunchButton::OnStart() {
    if (_hintManager && !BattleGUI::IsTargetPlatformForShowingJoysticks()) _hintManager->Initialize();
}

void PunchButton::OnClick() const { Dispatcher::Send(EventId::OnPunchActivated, EventInfo_I(_soldierId)); }

void PunchButton::OnPunchActivated() {
    // The soldier clears IsPunchReady on the same event, so this must run while the flag is still
    // set; otherwise no cooldown would start.
    if (*IsPunchReady && _button->IsActive()) _struckAt = engine::Time().scaled;
}

void PunchButton::OnTankKilled(const KillEvent& kill) const {
    // The own death withdraws the offer through the event, so other subscribers hear of it as well
    // as SetActivePunchButton.
    if (kill.victimId == BattleController::MyPlayerId())
        Dispatcher::Send(EventId::SetActivePunchButton, EventInfo_IB(_soldierId, false));
}

void PunchButton::SetActivePunchButton(const PunchOfferEvent& offer) {
    _soldierId = offer.playerId;
    _hideAt = engine::Time().scaled + OFFER_SECONDS;
    SetShown(offer.isOffered);
}

void PunchButton::SetShown(bool isShown) {
    _button->SetActive(isShown);
    *IsPunchReady = *IsVisible = isShown;
    // Showing or hiding drops a running cooldown, so a new offer starts with a full sprite.
    _struckAt.reset();
    ShowCooldown(1);
}

void PunchButton::OnFrame() {
    if (!_button->IsActive()) return;
    // The deadline goes before the cooldown: a strike 2 s into the offer leaves 1 s of fill,
    // however long the reload is.
    if (engine::Time().scaled >= _hideAt) SetShown(false);
    else if (_struckAt) VisualizeReloadPunch();
}

void PunchButton::VisualizeReloadPunch() {
    const ConsumableInfo* punch = _gameData->consumableInfos.Find(PUNCH_CONSUMABLE_ID);
    // Without a catalogue entry the duration is 0 and the punch is ready again at once. With a
    // reload of 2 s, 0.5 s after the strike gives a share of 0.25.
    const double duration = punch ? punch->reloadTime : 0, passed = engine::Time().scaled - *_struckAt;
    ShowCooldown(passed < duration ? float(passed / duration) : 1);
    if (passed < duration) return;
    _struckAt.reset();
    *IsPunchReady = true;
}

void PunchButton::ShowCooldown(float share) const { _reloadSprite->SetShown({{0, 0}, {share, 1}}); }
