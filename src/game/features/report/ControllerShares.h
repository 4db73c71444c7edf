#pragma once
#include "engine/Engine.h"
#include "engine/data/Json.h"
#include "engine/input/Key.h"

namespace Http {

/// Measures for which share of a battle each kind of input controller was in use. Times are seconds since start-up.
class ControllerShares {
public:
    explicit ControllerShares(double now) : _trackingStartTime(now), _lastActivationTime(now) {}

    /// Notes the controller that was used last. The on-screen controls never replace the mouse, since it may be the
    /// mouse that operates them.
    void Follow(std::optional<engine::ControllerType> controller, double now);
    /// The share of each controller that was used, from 0 to 1, under its type's name.
    engine::Json Shares(double now) const;

private:
    double _trackingStartTime, _lastActivationTime;
    std::optional<engine::ControllerType> _active;
    std::map<engine::ControllerType, double> _activeTime;  // without the interval that is running
};

}  // namespace Http
