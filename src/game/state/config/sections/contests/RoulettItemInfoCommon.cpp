/*
 * Builds one wheel sector from a single JSON object, which also feeds the nested Entity.
 */
#include "game/state/config/sections/contests/RoulettItemInfoCommon.h"

#include "game/common/data/CollectionExtensions.h"

namespace Novaru::Core::WheelOfFortune::Common {

// The header declares Entity before BgColorType, so Entity is already built when its colour is
// copied.
RoulettItemInfoCommon::RoulettItemInfoCommon(const engine::Json& sector)
    : Entity(sector), BgColorType(Entity.BgColorType) {
    CollectionExtensions::Extract(sector, "sector", Sector);
    CollectionExtensions::Extract(sector, "chance", Chance);
}

}  // namespace Novaru::Core::WheelOfFortune::Common
