#pragma once
#include "engine/Engine.h"

/// Loads a unit's geometry while its object is shown.
class HangarVehiclesSwitcher : public engine::Component {
public:
    /// Cancels the loading; geometry that is already loaded stays.
    virtual void StopLoading() = 0;
};
