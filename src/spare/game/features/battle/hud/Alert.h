#pragma once
#include "engine/Engine.h"

/// A floating notice of a kill. It removes itself after a while, and the others move up to close the gap.
class Alert : public engine::Component {
protected:
    void OnWake() override;
    void OnStart() override;

private:
    void Remove();
    void MoveUp();

    float _timeToDestroy = 6;  // seconds
    float _upDistanceAfterAnotherAlertDestroy = 50;
};
