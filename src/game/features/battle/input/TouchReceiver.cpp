/*
 * Once per late frame the swipe is cleared and measured anew from the current touches, except in a
 * frame that follows a battle button's press or while the settings are on screen, and a locked
 * finger is left out until it lifts.
 */
#include "game/features/battle/input/TouchReceiver.h"

#include "engine/input/Input.h"
#include "engine/interface/Interface.h"
#include "game/common/math/HelpTools.h"
#include "game/features/battle/hud/BattleSettings.h"
#include "game/features/events/Dispatcher.h"

using engine::Input;
using engine::Touch;

COMPONENT(TouchReceiver);

void TouchReceiver::OnWake() {
    _interface->AllowSeveralFingers(true);
    Dispatcher::Subscribe(EventId::BattleBtnPressed, engine::On<&TouchReceiver::OnBattleBtnPressed>(this));
}

void TouchReceiver::OnDestroyed() {
    if (_interface) _interface->AllowSeveralFingers(false);
    // The swipe and the lock are static, so they would outlive this component if they were not
    // cleared here.
    ResetTouchReciever();
    _lockedFingerId->reset();
}

void TouchReceiver::OnLateFrame() {
    ResetTouchReciever();
    if (!std::exchange(_battleBtnPressed, false) && !BattleSettings::OnScreen()) CheckTouches();
    // The lock goes only after the touches were read, so the locked finger's last movement does
    // not turn the view either.
    for (const Touch& touch : Input::Current().Touches())
        if (touch.phase == Touch::Phase::Ended && touch.finger == *_lockedFingerId) _lockedFingerId->reset();
}

/// The finger that moves farthest swipes, so one that rests on a button keeps no other from turning the view.
void TouchReceiver::CheckTouches() const {
    glm::vec2 farthest{0};
    for (const Touch& touch : Input::Current().Touches())
        if (touch.finger != *_lockedFingerId && glm::length(touch.moved) > glm::length(farthest))
            farthest = touch.moved;
    *DeltaTouchPosition = HelpTools::GetScreenRelPos(farthest);
}
