/*
 * Runs the lessons as one chain of awaited routines, so a lesson starts only after the one before
 * has returned. The turret lesson plays its swipe picture until the camera has turned far enough
 * from where it first looked.
 */
#include "game/features/battle/tutorial/BattleTutorialTanks.h"

#include "game/features/battle/camera/BattleCamera.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/tutorial/SwipeLessonAnimation.h"

COMPONENT(BattleTutorialTanks, _goalAngleTurretLesson, _swipeLessonAnimation, _mouseSprite, _startPositionMouse,
          _endPositionMouse, _timeFromStartToEndPosition);

engine::Routine BattleTutorialTanks::Lessons() {
    co_await GreetingsCommander();
    co_await MoveLesson();
    co_await RotateTurretLesson();
    co_await PickUpBonusLesson();
    co_await KillEnemiesLesson();
    co_await ShowReminder();
}

engine::Routine BattleTutorialTanks::RotateTurretLesson() {
    SetCurrentBattleLesson(BattleLessons::turret);
    co_await ShowTutorMessage(KeyTurret(), VoiceEventKey::TurretLessonTouch);
    _swipeLessonAnimation->Play();
    co_await CheckIfTurretLessonIsDone();
    _swipeLessonAnimation->Stop();
    co_await HideTutorMessage();
}

engine::Routine BattleTutorialTanks::CheckIfTurretLessonIsDone() {
    // Without an own vehicle the lesson ends at once and unreported, and the caller goes on to
    // hide the message.
    if (!BattleController::MyVehicle()) co_return;
    const engine::Ref<engine::SceneObject> camera = &BattleCamera::Instance->Owner();
    const glm::quat start = camera->Rotation();
    while (engine::Angle(start, camera->Rotation()) < _goalAngleTurretLesson) co_await engine::NextFrame();
    // Sends the event alone; Report, which the move lesson's check uses, also fires the step
    // signal.
    SendAccomplished(BattleLessons::turret);
}
