/*
 * Declares the section object that TakePrefs fills from the options and other code then reads
 * directly through public containers. Records with an int key sit in ordered maps, while patterns
 * and decals are plain lists, so finding one of those means a scan.
 */
#pragma once
#include "game/config/GameDataItem.h"
#include "game/config/consumables/ConsumableInfoCommon.h"
#include "game/config/consumables/NonConsumableInfoCommon.h"
#include "game/units/data/BodykitDataCommon.h"
#include "game/units/data/ConsumableKitInfoCommon.h"
#include "game/units/data/DecorationsDataCommon.h"
#include "game/units/data/UnitInfoCommon.h"
#include "game/units/data/UnitModuleInfos.h"

namespace Novaru::Core::Engine {

/// The catalogue as typed records: units, their modules, and all that is put on them or taken along.
class UnitsDataGroup : public GameDataItemOf<UnitsDataGroup> {
public:
    UnitsDataGroup() : GameDataItemOf("TanksData") {}
    bool TakePrefs(JsonPrefs& options) override;

    engine::OrderedMap<int, UnitsData::Common::UnitInfoCommon> UnitInfos;
    engine::OrderedMap<int, Consumables::Common::ConsumableInfoCommon> ConsumableInfos;
    engine::OrderedMap<int, Consumables::Common::NonConsumableInfoCommon> NonConsumableInfos;
    engine::OrderedMap<int, ConsumableKits::Common::ConsumableKitInfoCommon> ConsumableKitInfos;
    engine::OrderedMap<int, Decorations::Common::DecorationsDataCommon> DecorationsInfos;
    // Has no value in a new object, so test it before use; the containers are merely empty then.
    std::optional<UnitsData::Common::UnitModuleInfos> UnitModuleInfos;
    std::vector<UnitsData::Common::PatternDataCommon> Patterns;
    std::vector<UnitsData::Common::DecalDataCommon> Decals;
};

}  // namespace Novaru::Core::Engine
