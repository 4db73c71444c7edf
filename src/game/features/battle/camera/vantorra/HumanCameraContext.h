#pragma once
#include "game/features/battle/camera/vantorra/HumanCameraStrategies.h"

/// Holds the active strategy of Vantorra's crane; at first there is none.
class HumanCameraContext {
public:
    bool CheckCurrentStrategy(const IHumanCameraStrategy& strategy) const { return _humanCameraStrategy == &strategy; }
    /// Stops the one that was active.
    void SetStrategy(IHumanCameraStrategy& strategy) {
        if (_humanCameraStrategy) _humanCameraStrategy->Stop();
        _humanCameraStrategy = &strategy;
    }
    void ExecuteStrategy(BattleCamera& camera, const HumanCameraMovementSettings& settings) {
        if (_humanCameraStrategy) _craneTargetLocalPosition = _humanCameraStrategy->Move(camera, settings);
    }
    /// Where the active strategy puts the crane.
    const glm::vec3& GetCraneLocalPosition() const { return _craneTargetLocalPosition; }

private:
    IHumanCameraStrategy* _humanCameraStrategy = nullptr;
    glm::vec3 _craneTargetLocalPosition{0};
};
