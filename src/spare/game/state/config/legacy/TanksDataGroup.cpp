/*
 * Stores the vehicle catalogue section of the options as raw JSON and builds consumable records,
 * keyed by id, from it. The raw section has to be stored first, because the records are read from
 * that stored copy.
 */
#include "game/state/config/legacy/TanksDataGroup.h"

#include "game/common/logging/Log.h"
#include "game/state/config/OptionRecords.h"

namespace Novaru::Core::Engine {

using Consumables::Common::ConsumableInfoCommon;

namespace {

engine::OrderedMap<int, ConsumableInfoCommon> GetConsumableInfoCommonDict(const engine::Json& catalogue) {
    // Logs a section that is present but not an array; a catalogue without consumables logs
    // nothing here.
    if (catalogue.Has("consumables") && !catalogue["consumables"].IsArray())
        Analysis::Log::Error("Invalid consumable info format in server data");
    engine::OrderedMap<int, ConsumableInfoCommon> consumables;
    ForEachEntry(JsonPrefs(catalogue), "consumables", [&](const engine::Json& entry) {
        const ConsumableInfoCommon consumable(RequireObject(entry));
        AddUnique(consumables, consumable.id, consumable);
    });
    return consumables;
}

}  // namespace

bool TanksDataGroup::TakePrefs(JsonPrefs& options) {
    if (!options.Contains(ParsingKey())) return ReportMissing(false);
    vehiclesDataStorage = options.ValueObjectDict(ParsingKey());
    if (options.ValueBool("Crews/isEnabled")) vehiclesDataStorage.Remove("crews");  // a section of its own reads them
    consumableInfos = GetConsumableInfoCommonDict(vehiclesDataStorage);
    // Marked as set last, so an exception while reading consumables skips this step.
    SetIsSet(true);
    return true;
}

}  // namespace Novaru::Core::Engine
