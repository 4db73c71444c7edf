#pragma once
#include "engine/interface/controls/TouchItem.h"

/// The on-screen hand brake button, whose state any code can query.
class HandBrakeButton : public engine::Component {
public:
    /// Whether the player holds the button. Throws if the scene has no such button.
    static bool IsPressed() { return _instance->_btnHandBrake->IsPressed(); }

protected:
    void OnWake() override { _instance = this; }
    void OnDestroyed() override { _instance = nullptr; }

private:
    static inline engine::Ref<HandBrakeButton> _instance;
    engine::Ref<ui::TouchItem> _btnHandBrake;
};
