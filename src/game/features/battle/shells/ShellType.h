#pragma once

#include "engine/Engine.h"

/// The weapon or item that has caused a hit. The numbers are sent between clients.
NAMED_ENUM(ShellType, std::int32_t, Usual, Missile_Med, Missile_SACLOS, IRCM, Landmine, Grenade, Melee, Turret,
           TurretDrone, ExplosiveDrone)
