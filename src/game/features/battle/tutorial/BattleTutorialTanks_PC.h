#pragma once
#include "engine/tweens/Tween.h"
#include "game/features/battle/tutorial/BattleTutorial_PC_Part.h"

class BattleTutorialTanks;

/// The lessons of BattleTutorialTanks for keyboard and mouse.
class BattleTutorialTanks_PC : public BattleTutorial_PC_Part {
public:
    static std::string KeyMove() { return "tutorialMessageKey_86"; }
    static std::string KeyTurret() { return "tutorialMessageKey_87"; }

    engine::Routine Lessons() override;
    engine::Routine MoveLesson() override;
    engine::Routine RotateTurretLesson();
    engine::Routine FireLesson();

protected:
    void OnStart() override;
    engine::Routine HideTutorMessage() override;

private:
    /// The picture's keys bear the names that they have on the player's keyboard.
    void NameWalkingKeys();
    engine::Routine AnimationMouse();
    void StopAnimationMouse();
    void ShowMouse(bool isShown) const;

    engine::Ref<BattleTutorialTanks> _battleTutorialTanks;
    engine::Ref<engine::SceneObject> _walkingKeys;
    engine::Routine _mouseAnimation;
    engine::Tween _mouseMove;
};
