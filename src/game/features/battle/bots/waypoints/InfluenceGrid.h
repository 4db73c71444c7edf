#pragma once

#include "engine/Engine.h"

namespace Bots {

/// Cells of one metre in which influence spreads and fades: negative that of team 0, positive that of team 1.
class InfluenceGrid {
public:
    static constexpr float DECAY = .1f;  // for each metre
    /// How far one step takes a cell towards its strongest neighbour.
    static constexpr float MOMENTUM = .8f;

    /// `corner` is the world cell of its least x and z.
    InfluenceGrid(glm::ivec2 size, glm::ivec2 corner);

    int Width() const { return _size.x; }
    int Height() const { return _size.y; }
    /// A world cell outside the grid reads as the nearest one of its edge.
    float GetValue(int x, int y) const;
    /// Does nothing for a world cell outside the grid.
    void SetInfluence(glm::ivec2 cell, float value);
    /// One step of spreading.
    void UpdateInfluenceZones();

private:
    std::size_t IndexOf(int x, int y) const { return std::size_t(y + 1) * std::size_t(_size.x + 2) + x + 1; }

    glm::ivec2 _size, _corner;
    /// Both have a border that stays 0, so that every cell has eight neighbours.
    std::vector<float> _influences, _influencesBuffer;
};

}  // namespace Bots
