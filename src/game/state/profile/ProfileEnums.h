#pragma once
#include "engine/core/Enum.h"

/// The steps of the tutorial, in the order in which they are taken.
NAMED_ENUM(Tutorials, int, battleTutorial, enterName, goToBattle, vehicleUpgrade, buyCamouflage, buyVehicle)

/// What is shown beside the names of other players.
NAMED_ENUM(AvatarOption, int, showEverything, showOnlyFlags, showNothing, showOnlyAvatars)

/// What the unit is steered with.
NAMED_ENUM(ControlOption, int, joystick, gyroscope)
