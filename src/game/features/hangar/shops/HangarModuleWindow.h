#pragma once
#include "engine/Engine.h"

/// The details of one module in the armory.
class HangarModuleWindow {
public:
    virtual void SetActiveModuleInfoText(bool isShown) = 0;

protected:
    ~HangarModuleWindow() = default;
};
