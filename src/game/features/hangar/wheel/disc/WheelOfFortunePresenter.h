#pragma once
#include "engine/Engine.h"
#include "game/common/data/JsonPrefs.h"
#include "game/features/hangar/wheel/WheelState.h"

/// Turns the wheel: a wind-up, the spin, and the slowing down onto the sector that the server rolled. At any frame rate
/// it takes the same time.
class WheelOfFortunePresenter : public engine::Object {
public:
    using RotationChangedEvent = engine::Event<const glm::quat&>;
    static constexpr int FULL_CIRCLE_VALUE = 360;
    /// Degrees per `Clock::PHYSICS_STEP`, as all speeds here.
    static constexpr float SPIN_SPEED = 4;

    WheelOfFortunePresenter();

    /// Describes each sector of the options by "backColor", "type", "value" and "angle".
    const std::vector<JsonPrefs>& GetSectorsInfo();
    /// Calls the listener at once with the current rotation.
    void SubscribeToChangeRotation(const engine::Callback<const glm::quat&>& listener);
    bool IsTurning() const { return _spinStream.IsActive(); }
    /// Of the last frame's turn, clockwise.
    float Speed() const { return _speed; }

private:
    using Stage = void (WheelOfFortunePresenter::*)();

    void OnWheelStateChanged(WheelState state);
    void Spin(Stage firstStage);
    void OnFrame();
    void BeginStage(Stage stage);
    void EndSpin();

    void PrepareToSpin();
    void Spinning();
    void StoppingInSector();
    void JumpToSector();

    float RemainingAngle() const;
    void Turn(float speed);
    void TurnBy(float degrees);
    glm::quat CurrentRotation() const { return engine::FromEuler({0, 0, _angle}); }

    RotationChangedEvent _rotationChangedEvent;
    std::vector<JsonPrefs> _actualSectorsList;
    float _angle = 0, _speed = 0;
    Stage _spinStageAction = nullptr;
    engine::Subscription _spinStream;
    std::optional<int> _targetAngle;
    float _startStoppingAngle = 0;
    float _timer = 0;  // the seconds of this stage
};
