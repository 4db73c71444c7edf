#pragma once
#include "engine/Engine.h"

/// Loads a unit's geometry while its object is shown.
class HangarVehiclesSwitcher : public engine::Component {
public:
    /// What is already there stays.
    virtual void StopLoading() = 0;
};
