#pragma once
#include "engine/interface/controls/TouchItem.h"

/// Tells anybody whether the player holds the hand brake.
class HandBrakeButton : public engine::Component {
public:
    /// Throws where there is no such button.
    static bool IsPressed() { return _instance->_btnHandBrake->IsPressed(); }

protected:
    void OnWake() override { _instance = this; }
    void OnDestroyed() override { _instance = nullptr; }

private:
    static inline engine::Ref<HandBrakeButton> _instance;
    engine::Ref<ui::TouchItem> _btnHandBrake;
};
