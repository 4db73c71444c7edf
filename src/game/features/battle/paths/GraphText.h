#pragma once

#include "game/features/battle/paths/IPathGraph.h"

/// A waypoint graph as it is stored: the number of waypoints, then for each a line "x,y,z,radius[,isFixedY]" and a
/// line with the count and the indices of those to which it links.
struct GraphText {
    /// Throws std::invalid_argument, whose text names the line.
    static GraphText Parse(std::string_view text);

    std::vector<IPathGraph::Node> nodes;
    std::vector<std::vector<int>> links;
};
