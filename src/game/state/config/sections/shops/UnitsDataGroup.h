/*
 * Holds the records that are read from "TanksData". Those that are looked up by id sit in ordered
 * maps, while patterns and decals are plain lists. The unit modules form a single optional record
 * for the whole catalogue, not one for each unit.
 */
#pragma once
#include "game/state/catalogue/consumables/ConsumableInfoCommon.h"
#include "game/state/catalogue/consumables/NonConsumableInfoCommon.h"
#include "game/state/catalogue/units/data/BodykitDataCommon.h"
#include "game/state/catalogue/units/data/ConsumableKitInfoCommon.h"
#include "game/state/catalogue/units/data/DecorationsDataCommon.h"
#include "game/state/catalogue/units/data/UnitInfoCommon.h"
#include "game/state/catalogue/units/data/UnitModuleInfos.h"
#include "game/state/config/GameDataItem.h"

namespace Novaru::Core::Engine {

/// The catalogue as typed records: units, modules, gear, decorations and consumables.
class UnitsDataGroup : public GameDataItemOf<UnitsDataGroup> {
public:
    UnitsDataGroup() : GameDataItemOf("TanksData") {}
    bool TakePrefs(JsonPrefs& options) override;

    // The key repeats the record's own id, so the two must agree.
    engine::OrderedMap<int, UnitsData::Common::UnitInfoCommon> UnitInfos;
    engine::OrderedMap<int, Consumables::Common::ConsumableInfoCommon> ConsumableInfos;
    engine::OrderedMap<int, Consumables::Common::NonConsumableInfoCommon> NonConsumableInfos;
    engine::OrderedMap<int, ConsumableKits::Common::ConsumableKitInfoCommon> ConsumableKitInfos;
    engine::OrderedMap<int, Decorations::Common::DecorationsDataCommon> DecorationsInfos;
    // None unless the options hold all the module keys. A later section that lacks one of them
    // clears the earlier value.
    std::optional<UnitsData::Common::UnitModuleInfos> UnitModuleInfos;
    // Not keyed, so finding a pattern or a decal by its id takes a search.
    std::vector<UnitsData::Common::PatternDataCommon> Patterns;
    std::vector<UnitsData::Common::DecalDataCommon> Decals;
};

}  // namespace Novaru::Core::Engine
