/*
 * Turns the ping alarm into a blinking sign: the event says on or off, and OnAlarm applies that to
 * the animation and the visibility alike. The end of a battle hides the sign, and an alarm that
 * comes after it can't bring it back.
 */
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/hud/InterfaceModuleBase.h"
#include "game/features/events/Dispatcher.h"
#include "game/ui/tweens/TweenBase.h"

using engine::On;

/// The sign that blinks while the ping is too high.
class Module_BadInternetSign : public InterfaceModuleBase {
protected:
    void OnWake() override {
        InterfaceModuleBase::OnWake();
        Dispatcher::Subscribe(EventId::HighPingAlarm, On<&Module_BadInternetSign::OnAlarm>(this));
        Dispatcher::Subscribe({EventId::BattleEnd, EventId::SquadBattleEnd}, On<&Module_BadInternetSign::Hide>(this));
        // A tween that is already assigned wins over the one on the own object.
        if (!_tweenScript) _tweenScript = Owner().Get<NV::TweenBase>();
    }

private:
    void OnAlarm(bool isAlarm) {
        const bool isShown = isAlarm && !BattleController::IsBattleFinished();
        if (_tweenScript) _tweenScript->SetActiveAnimation(isShown);
        SetActive(isShown);
    }

    engine::OptionalRef<NV::TweenBase> _tweenScript;
};

COMPONENT(Module_BadInternetSign, _tweenScript);
