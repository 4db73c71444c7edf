#pragma once

#include "engine/Engine.h"

/// What a hit was made with. The numbers travel between players.
NAMED_ENUM(ShellType, std::int32_t, Usual, Missile_Med, Missile_SACLOS, IRCM, Landmine, Grenade, Melee, Turret,
           TurretDrone, ExplosiveDrone)
