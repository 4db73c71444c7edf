/*
 * Adds up the straight stretches between successive corners; fewer than two corners give 0.
 */
#include "engine/navigation/NavPath.h"

#include <glm/geometric.hpp>

namespace engine {

float NavPath::Length() const {
    float length = 0;
    for (std::size_t i = 1; i < corners.size(); ++i) length += glm::distance(corners[i - 1], corners[i]);
    return length;
}

}  // namespace engine
