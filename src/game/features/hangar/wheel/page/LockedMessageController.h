#pragma once
#include "game/features/hangar/wheel/WheelView.h"

/// Shows the notice that today's attempts are used.
class LockedMessageController : public WheelView {
public:
    LockedMessageController() : WheelView("LockedMessageController") {}

private:
    void Subscribe(WheelOfFortuneData& data) override;
    void OnWheelStateChanged(WheelState state);

    engine::Ref<engine::SceneObject> _lockedMessage;
};
