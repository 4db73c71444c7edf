#pragma once
#include "game/state/catalogue/rewards/EntityCommon.h"

namespace Novaru::Core::WheelOfFortune::Common {

/// One sector of the wheel of fortune.
struct RoulettItemInfoCommon {
    explicit RoulettItemInfoCommon(const engine::Json& sector);

    int Sector = 0;
    int Chance = 0;  // its weight; only the server draws
    Core::Entity::Common::EntityCommon Entity;
    Enums::BgColorType BgColorType;
};

}  // namespace Novaru::Core::WheelOfFortune::Common
