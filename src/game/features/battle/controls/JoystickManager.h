#pragma once
#include "engine/Engine.h"

class JoystickController;

/// Holds the battle's on-screen sticks, and the factors of steering by tilt.
class JoystickManager : public engine::Component {
public:
    /// The current instance; null outside a battle.
    static inline engine::Ref<JoystickManager> Instance;

    const std::vector<engine::Ref<JoystickController>>& Items() const { return _joysticks; }
    float HorizontalGyroQualifier() const { return _horizontalGyroQualifier; }
    float VerticalGyroQualifier() const { return _verticalGyroQualifier; }

protected:
    void OnInjected() override { Instance = this; }

private:
    std::vector<engine::Ref<JoystickController>> _joysticks;
    float _horizontalGyroQualifier = 1, _verticalGyroQualifier = 1;
};
