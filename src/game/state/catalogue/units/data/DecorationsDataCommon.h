#pragma once
#include "game/state/catalogue/units/data/EntityDataCommon.h"

namespace Novaru::Core::Decorations::Common {

/// Who wears a decoration.
NAMED_ENUM(DecorationsTarget, int, None, Tank, Crew)
NAMED_ENUM(DecorationsType, int, None, Camouflage, Decal, Flag)
NAMED_ENUM(DecorationsRarityType, int, None, Usual, Unusual, Rare, Epic, Legendary)

/// A decoration of a unit or a crew, as the options describe it.
struct DecorationsDataCommon : UnitsData::Common::EntityDataCommon {
    explicit DecorationsDataCommon(const JsonPrefs& decoration);

    DecorationsTarget Target;
    DecorationsType WorkShopType;
    DecorationsRarityType Rarity;
    bool Special;
    int TargetId;  // of the unit or the crew
};

}  // namespace Novaru::Core::Decorations::Common
