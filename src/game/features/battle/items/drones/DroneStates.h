#pragma once

#include "engine/Engine.h"

/// One update of a drone's stream.
struct DroneState {
    glm::vec3 pos{0}, vel{0}, desire{0};
    double timestamp = 0;  // when it was sent, by the realtime service's clock
};

/// The last second of a drone's stream.
class DroneStates {
public:
    static constexpr std::size_t CAPACITY = 20;

    void Add(const DroneState& state);
    /// The blend of the two states around the moment; after the newest one, that one. None before the oldest.
    std::optional<DroneState> At(double moment) const;

private:
    std::array<DroneState, CAPACITY> _states;  // the newest first
    std::size_t _count = 0;
};
