/*
 * Runs the lessons in the touch tutorial's order but with its own move and turret steps, which
 * show keys and a sliding mouse. Greeting, pick-up, enemies and reminder are handed to the shared
 * tutorial, as are the checks that decide when a step is done. The tutorial must therefore be a
 * BattleTutorialTanks, for the cast made on start gives null for another type.
 */
#include "game/features/battle/tutorial/BattleTutorialTanks_PC.h"

#include "engine/tweens/Tweens.h"
#include "game/features/battle/controls/GUIControlSpriteGroups.h"
#include "game/features/battle/input/HintManager.h"
#include "game/features/battle/tutorial/BattleTutorialTanks.h"

using engine::Routine;
using Lesson = BattleTutorial::BattleLessons;

COMPONENT(BattleTutorialTanks_PC, _walkingKeys);

void BattleTutorialTanks_PC::OnStart() {
    // The base stores the frame's designed length here, which hiding a message later restores.
    BattleTutorial_PC_Part::OnStart();
    _battleTutorialTanks = dynamic_cast<BattleTutorialTanks*>(_battleTutorial.Get());
}

Routine BattleTutorialTanks_PC::Lessons() {
    co_await _battleTutorial->GreetingsCommander();
    co_await MoveLesson();
    co_await RotateTurretLesson();
    co_await _battleTutorial->PickUpBonusLesson();
    co_await _battleTutorial->KillEnemiesLesson();
    co_await _battleTutorial->ShowReminder();
}

Routine BattleTutorialTanks_PC::MoveLesson() {
    BattleTutorial::SetCurrentBattleLesson(Lesson::move);
    co_await _battleTutorial->ShowTutorMessage(KeyMove(), VoiceEventKey::TankMoveLessonButtons);
    // The message has to be shown first, since placing a picture measures its text. Both calls
    // widen the frame: with a picture 100 wide and a padding of 20, each adds 50 + 10, so 120
    // together.
    SetBtnsSprite(*_spr, "arrowBtns");
    SetBtnsSprite(*_sprAlt, "wasdBtns");
    NameWalkingKeys();
    BattleTutorial::SwitchMoveJoystickOn();
    // The check reports the lesson itself, so nothing is sent from here.
    co_await _battleTutorial->CheckIfMoveLessonIsDone();
    co_await HideTutorMessage();
}

void BattleTutorialTanks_PC::NameWalkingKeys() {
    _walkingKeys->SetActive(true);
    // Hints that are switched off are found as well, so they too are initialized.
    for (HintManager* key : _walkingKeys->GetAllBelow<HintManager>(engine::Inactive::Too)) key->Initialize();
}

Routine BattleTutorialTanks_PC::HideTutorMessage() {
    // The base call waits for the message to go; the walking keys stay on until then.
    co_await BattleTutorial_PC_Part::HideTutorMessage();
    _walkingKeys->SetActive(false);
}

Routine BattleTutorialTanks_PC::RotateTurretLesson() {
    BattleTutorial::SetCurrentBattleLesson(Lesson::turret);
    co_await _battleTutorial->ShowTutorMessage(KeyTurret(), VoiceEventKey::TurretLessonButtons);
    // Not awaited: the animation runs beside the check, and is kept in a field so that it can be
    // stopped as soon as the check returns.
    _mouseAnimation = AnimationMouse();
    co_await _battleTutorialTanks->CheckIfTurretLessonIsDone();
    StopAnimationMouse();
    co_await HideTutorMessage();
}

Routine BattleTutorialTanks_PC::FireLesson() {
    BattleTutorial::SetCurrentBattleLesson(Lesson::fire);
    co_await _battleTutorial->ShowTutorMessage(KeyFire(), VoiceEventKey::FireLessonButtons);
    SetBtnsSprite(*_sprAlt, "spaceBtn");
    BattleTutorial::AllowFiring();
    while (!_battleTutorial->HasShotEnough()) co_await engine::NextFrame();
    // No shared check reports this lesson, so the event is sent here.
    BattleTutorial::SendAccomplished(Lesson::fire);
    _battleTutorial->EndBlinking(GUIControlSpriteGroups::PrimaryFireBtnSprites());
    co_await HideTutorMessage();
}

/// The mouse and its marks ride on the sliding panel, so their local places count.
Routine BattleTutorialTanks_PC::AnimationMouse() {
    const engine::Ref<engine::SceneObject> mouse = _battleTutorialTanks->_mouseSprite;
    const glm::vec3 start = _battleTutorialTanks->_startPositionMouse->Position();
    const glm::vec3 end = _battleTutorialTanks->_endPositionMouse->Position();
    const float seconds = _battleTutorialTanks->_timeFromStartToEndPosition;
    ShowMouse(true);
    mouse->SetPosition(start);
    // Two round trips: at 2 seconds a move they take 8 seconds, after which the mouse rests at its
    // start until it is hidden.
    for (const glm::vec3& goal : std::array{end, start, end, start}) {
        _mouseMove = engine::tweens::Move(*mouse, goal, seconds);
        co_await engine::Seconds(seconds);
        // Ends this move before the next one begins, so that two moves don't pull at the mouse
        // together.
        _mouseMove.Complete();
    }
}

void BattleTutorialTanks_PC::StopAnimationMouse() {
    ShowMouse(false);
    _mouseAnimation.Stop();
}

void BattleTutorialTanks_PC::ShowMouse(bool isShown) const {
    const BattleTutorialTanks& tutorial = *_battleTutorialTanks;
    for (const auto& object : {tutorial._mouseSprite, tutorial._startPositionMouse, tutorial._endPositionMouse})
        object->SetActive(isShown);
}
