#pragma once
#include "engine/Engine.h"

class HangarDeliverBox;

/// Gives the hangar's services access to the action box of a module's delivery.
class ActionBoxManager : public engine::Component {
public:
    /// Shows or hides the button that speeds the delivery up for watching a video.
    void SetActiveBtnDeliverFree(bool isActive);

private:
    engine::OptionalRef<HangarDeliverBox> _hangarDeliverBox;
};
