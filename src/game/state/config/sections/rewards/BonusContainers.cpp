/*
 * Builds the unit and the crew of a bonus item from readers placed at their own objects. Both take
 * their decorations as a list of ids.
 */
#include "game/state/config/sections/rewards/BonusContainers.h"

#include "game/state/config/OptionRecords.h"

namespace Novaru::Core::BonusItems::Common {

// Members are initialised in the header's order, which this list follows.
UnitBonusContainer::UnitBonusContainer(const JsonPrefs& unit)
    : TankId(unit.ValueInt("tankId")),
      DecalId(unit.ValueInt("decalId")),
      CamouflageId(unit.ValueInt("camouflageId")),
      UnitDecorationsIDs(Engine::GetValues<int>(unit, "decorations")),
      Current(unit.ValueBool("current")) {}

CrewBonusContainer::CrewBonusContainer(const JsonPrefs& crew)
    : CrewId(crew.ValueInt("crewId")), CrewDecorationsIDs(Engine::GetValues<int>(crew, "decorations")) {}

}  // namespace Novaru::Core::BonusItems::Common
