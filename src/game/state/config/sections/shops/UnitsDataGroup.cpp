/*
 * Turns the catalogue's section into typed records. GetById builds the maps for units,
 * consumables, kits and decorations, GetUnitModuleInfosOrNull reads the modules, and patterns and
 * decals become lists. TakePrefs replaces all of them together, or none when the section is
 * missing. The "crews" in the same section are left to CrewsGroup.
 */
#include "game/state/config/sections/shops/UnitsDataGroup.h"

#include "game/state/config/OptionRecords.h"

namespace Novaru::Core::Engine {

using namespace UnitsData::Common;

namespace {

// Owner is deduced apart from Record because the id may be declared in a base:
// &EntityDataCommon::Id has the type int EntityDataCommon::*, even when Record is UnitInfoCommon.
template <class Record, class Owner>
engine::OrderedMap<int, Record> GetById(const JsonPrefs& section, std::string_view key, int Owner::* idField) {
    engine::OrderedMap<int, Record> records;
    ForEachEntry(section, key, [&](const engine::Json& entry) {
        Record record{JsonPrefs(entry)};
        // Copied out first, since the record is moved from in the next statement.
        const int id = record.*idField;
        AddUnique(records, id, std::move(record));
    });
    return records;
}

std::optional<UnitModuleInfos> GetUnitModuleInfosOrNull(const JsonPrefs& section) {
    // Only the first element of "modules" is read.
    const JsonPrefs modules(section.ValueObjectList("modules")[0]);
    // The modules are taken whole or not at all: six of these seven keys give none.
    for (const char* key :
         {"speedupPrices", "inventionTime", "cannonInfo", "armorInfo", "engineInfo", "tracksInfo", "reloaderInfo"})
        if (!modules.Contains(key)) return {};
    return ReadAt("modules[0]", [&] { return UnitModuleInfos(modules); });
}

}  // namespace

bool UnitsDataGroup::TakePrefs(JsonPrefs& options) {
    using namespace Consumables::Common;
    const auto section = FindSection(options, ParsingKey());
    if (!section) return false;
    UnitInfos = GetById<UnitInfoCommon>(*section, "tanks", &EntityDataCommon::Id);
    ConsumableInfos = GetById<ConsumableInfoCommon>(*section, "consumables", &ConsumableInfoCommon::id);
    NonConsumableInfos = GetById<NonConsumableInfoCommon>(*section, "nonConsumables", &NonConsumableInfoCommon::Id);
    ConsumableKitInfos =
        GetById<ConsumableKits::Common::ConsumableKitInfoCommon>(*section, "kits", &EntityDataCommon::Id);
    DecorationsInfos =
        GetById<Decorations::Common::DecorationsDataCommon>(*section, "decorations", &EntityDataCommon::Id);
    UnitModuleInfos = GetUnitModuleInfosOrNull(*section);
    Patterns = GetListOfTypeOrEmpty<PatternDataCommon>(*section, "patterns");
    Decals = GetListOfTypeOrEmpty<DecalDataCommon>(*section, "decals");
    SetIsSet(true);
    return true;
}

}  // namespace Novaru::Core::Engine
