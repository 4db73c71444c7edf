#pragma once

#include "engine/Engine.h"

/// One update of a soldier's stream.
struct SoldierState {
    /// No map reaches this far from its origin, in metres.
    static constexpr float MAP_REACH = 1000;
    static bool IsOnMap(const glm::vec3& point) { return glm::length(point) < MAP_REACH; }
    /// Whether every number is finite and every place near the map.
    bool IsSound() const;

    double timestamp = 0;  // when it was sent, by the realtime service's clock
    glm::vec3 pos{0};
    glm::quat rot{1, 0, 0, 0};
    glm::vec2 controls{0}, aimingAngles{0};
    glm::vec3 camSightPoint{0}, gunSightPoint{0};
};

/// The last second of a soldier's stream.
class StateBuffer {
public:
    static constexpr std::size_t CAPACITY = 20;

    bool IsEmpty() const { return _count == 0; }
    /// Drops a state that is older than the newest one.
    void Add(const SoldierState& state);
    /// The blend of the two states around the moment, with the older one's controls. Outside the buffer it is the
    /// nearest state: nothing is extrapolated.
    SoldierState At(double moment) const;

private:
    std::array<SoldierState, CAPACITY> _states;  // the newest first
    std::size_t _count = 0;
};
