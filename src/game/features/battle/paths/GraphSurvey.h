#pragma once
#include "game/features/battle/paths/GraphText.h"

/// Waypoints 2 m above the navigation mesh within the region, about 3 m apart, linked wherever a drone can fly straight
/// from one to the other. Only the largest connected part is kept.
GraphText SurveyGraph(const engine::Bounds& region);
