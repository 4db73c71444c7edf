#pragma once

class BattleCamera;

/// A device with which the player looks around. Right and up are positive.
class InputControllerType {
public:
    explicit InputControllerType(BattleCamera& camera) : _camera(camera) {}
    virtual ~InputControllerType() = default;

    virtual float XAxis() const = 0;
    virtual float YAxis() const = 0;
    virtual float SensitivityQualifier() const { return 1; }

protected:
    BattleCamera& _camera;
};

class TouchInputController final : public InputControllerType {
public:
    using InputControllerType::InputControllerType;
    float XAxis() const override;
    float YAxis() const override;
    float SensitivityQualifier() const override { return .1f; }
};

class MouseInputController final : public InputControllerType {
public:
    using InputControllerType::InputControllerType;
    float XAxis() const override;
    float YAxis() const override;
};

/// A gamepad. The mouse drives the same two actions, so it keeps working beside it.
class JoystickInputController final : public InputControllerType {
public:
    using InputControllerType::InputControllerType;
    float XAxis() const override;
    float YAxis() const override;
};
