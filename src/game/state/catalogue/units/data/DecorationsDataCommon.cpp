/*
 * Reads a decoration from the options, with target, type and rarity as required values on top of
 * the shared item fields.
 */
#include "game/state/catalogue/units/data/DecorationsDataCommon.h"

#include "game/state/config/OptionRecords.h"

namespace Novaru::Core::Decorations::Common {

using Engine::GetRequired;

// The base is built before the members, so IsSpecial is already set when Special copies it.
DecorationsDataCommon::DecorationsDataCommon(const JsonPrefs& decoration)
    : EntityDataCommon(decoration),
      Target(GetRequired<DecorationsTarget>(decoration.GetDataAsDictionary(), "target")),
      WorkShopType(GetRequired<DecorationsType>(decoration.GetDataAsDictionary(), "type")),
      Rarity(GetRequired<DecorationsRarityType>(decoration.GetDataAsDictionary(), "rarity")),
      Special(IsSpecial),
      TargetId(decoration.ValueInt("targetId")) {}

}  // namespace Novaru::Core::Decorations::Common
