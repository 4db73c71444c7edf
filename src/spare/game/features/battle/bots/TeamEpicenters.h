#pragma once

#include "engine/Engine.h"

/// The middles of the player's side and of his enemies, on the ground.
struct TeamEpicenters {
    /// The player's unit must be in the battle. While it is alone, the teams' spawn points stand for the sides.
    static TeamEpicenters FindTeamsEpicenters();

    glm::vec3 friendsEpicenter{0}, enemiesEpicenter{0};
};
