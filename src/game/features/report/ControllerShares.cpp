/*
 * Adds up the time of each controller, closing an interval when another controller takes over and
 * counting the one still open when the shares are asked for.
 */
#include "game/features/report/ControllerShares.h"

#include "engine/text/Format.h"

namespace Http {

using engine::ControllerType;

void ControllerShares::Follow(std::optional<ControllerType> controller, double now) {
    if (!controller || controller == _active) return;
    if (_active == ControllerType::Mouse && controller == ControllerType::Custom) return;
    if (_active) _activeTime[*_active] += now - _lastActivationTime;
    _active = controller;
    _lastActivationTime = now;
}

engine::Json ControllerShares::Shares(double now) const {
    auto times = _activeTime;
    if (_active) times[*_active] += now - _lastActivationTime;
    engine::Json shares = engine::Json::Object();
    // Shares are parts of the whole tracked time: 30 seconds out of 120 give 0.25.
    for (const auto& [type, seconds] : times)
        if (seconds > 0) shares.Set(engine::ToText(type), float(seconds / (now - _trackingStartTime)));
    return shares;
}

}  // namespace Http
