/*
 * Holds a short history of states and answers for a moment in the past by blending its two
 * neighbours. The search works only if states are added in the order of their timestamps.
 */
#include "game/features/battle/items/drones/DroneStates.h"

using engine::Lerp;

void DroneStates::Add(const DroneState& state) {
    std::shift_right(_states.begin(), _states.end(), 1);
    _states.front() = state;
    _count = std::min(_count + 1, CAPACITY);
}

std::optional<DroneState> DroneStates::At(double moment) const {
    constexpr double SHORTEST_SPAN = .0001;
    for (std::size_t index = 0; index < _count; ++index) {
        const DroneState& older = _states[index];
        if (older.timestamp > moment) continue;
        if (index == 0) return older;

        const DroneState& newer = _states[index - 1];
        const double span = newer.timestamp - older.timestamp;
        if (span < SHORTEST_SPAN) return older;
        // With states at 10.0 and 10.2, the moment 10.05 gives a share of .25.
        const float share = float((moment - older.timestamp) / span);
        return DroneState{Lerp(older.pos, newer.pos, share), Lerp(older.vel, newer.vel, share),
                          Lerp(older.desire, newer.desire, share), moment};
    }
    return std::nullopt;
}
