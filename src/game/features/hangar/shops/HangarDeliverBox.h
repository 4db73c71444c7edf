#pragma once
#include "engine/Engine.h"

/// The action box of a module that is being delivered.
class HangarDeliverBox : public engine::Component {
public:
    void Initialize() override = 0;
    virtual void SetActiveBtnDeliverFree(bool isActive) = 0;
};
