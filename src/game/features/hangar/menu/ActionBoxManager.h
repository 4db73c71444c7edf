#pragma once
#include "engine/Engine.h"

class HangarDeliverBox;

/// Sets the box of a module's delivery up, and lets the hangar's services reach it.
class ActionBoxManager : public engine::Component {
public:
    /// Whether a video can speed the delivery up.
    void SetActiveBtnDeliverFree(bool isActive);

protected:
    void OnStart() override;

private:
    engine::OptionalRef<HangarDeliverBox> _hangarDeliverBox;
};
