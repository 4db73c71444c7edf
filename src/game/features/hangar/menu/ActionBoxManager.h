#pragma once
#include "engine/Engine.h"

class HangarDeliverBox;

/// Sets up the action box of a module's delivery, and gives the hangar's services access to it.
class ActionBoxManager : public engine::Component {
public:
    /// Shows or hides the button that speeds the delivery up for watching a video.
    void SetActiveBtnDeliverFree(bool isActive);

protected:
    void OnStart() override;

private:
    engine::OptionalRef<HangarDeliverBox> _hangarDeliverBox;
};
