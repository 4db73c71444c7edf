#pragma once
#include "game/features/battle/tutorial/BattleTutorial.h"

class BattleTutorialTanks_PC;
class SwipeLessonAnimation;

/// The tutorial for units that walk or drive: greeting, walking, looking round, a pick-up, two enemies.
class BattleTutorialTanks : public BattleTutorial {
public:
    engine::Routine RotateTurretLesson();
    /// Measures the angle between the first view and the present one, so turning away and back does not count.
    engine::Routine CheckIfTurretLessonIsDone();

protected:
    engine::Routine Lessons() override;

private:
    friend BattleTutorialTanks_PC;

    float _goalAngleTurretLesson = 1;  // degrees
    engine::Ref<SwipeLessonAnimation> _swipeLessonAnimation;

    // The desktop's picture of a mouse, which slides between two marks beside it.
    engine::Ref<engine::SceneObject> _mouseSprite, _startPositionMouse, _endPositionMouse;
    float _timeFromStartToEndPosition = 2;
};
