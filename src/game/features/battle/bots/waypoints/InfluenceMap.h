#pragma once

#include "game/features/battle/bots/waypoints/InfluenceGrid.h"

namespace Bots {

/// Which team holds which ground: five times a second, every living soldier puts his team's sign into a grid.
class InfluenceMap : public engine::Component {
public:
    static constexpr double UPDATE_INTERVAL = .2;

    /// Covers the region, and begins the updates.
    void Init(const engine::Bounds& region);
    float ValueAt(const glm::vec3& position) const;
    InfluenceGrid& Grid() { return _grid; }

private:
    void UpdateMap();
    void UpdatePropagators();

    InfluenceGrid _grid{{}, {}};
};

}  // namespace Bots
