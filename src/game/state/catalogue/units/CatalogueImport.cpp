/*
 * Matches catalogue records to hangar objects by id. The imports of units and body kits first
 * index the objects by the ids in their names, then LoadRecords passes each record to the object
 * with its id. The import of modules needs no index, since it loads one record into one object.
 * The index holds references, so the objects must stay alive during the import.
 */
#include "game/state/catalogue/units/CatalogueImport.h"

#include "game/common/logging/Log.h"
#include "game/common/logging/legacy/DT.h"
#include "game/state/catalogue/items/BodykitInEditor.h"
#include "game/state/catalogue/units/HangarVehicle.h"
#include "game/state/catalogue/units/TankModuleInfos.h"
#include "game/state/config/OptionRecords.h"

namespace HelpTools {

using namespace Novaru::Core::Engine;
using engine::Json, engine::Ref;

namespace {

using EntriesById = std::map<int, std::reference_wrapper<IDictTransformable>>;

// The try block is the loop's body, so a bad record is logged and the next one still loads. A
// failure to get the list itself happens outside it and reaches the caller.
void LoadRecords(const EntriesById& entries, const Json& data, std::string_view key, std::string_view entryName) {
    for (const Json& record : JsonPrefs(data).Value(key).Items()) try {
            const int id = JsonPrefs(RequireObject(record)).ValueInt("id");
            if (entries.contains(id)) entries.at(id).get().LoadFromDictionary(record);
            else DT::LogWarning("There is no scene object for loading the {0} with id {1}", entryName, id);
        } catch (const std::exception& failure) {
            Novaru::Core::Analysis::Log::Error(
                fmt::format("A {} is left out: {} in {:.200}", entryName, failure.what(), record.ToText()));
        }
}

void IndexByName(EntriesById& entries, BodykitInEditor& bodykit) {
    const std::string_view name = bodykit.Owner().Name();
    const std::size_t separator = name.find('_');
    if (separator == name.npos) {
        DT::LogWarning(bodykit.Owner(), "No id specified in game object name ({0})", name);
        // Nameless ids share the key 0, and a later kit replaces an earlier one there instead of
        // throwing as AddUnique does.
        entries.insert_or_assign(0, bodykit);
        return;
    }
    // The part after the '_' is tried only if the part before it is no integer: "12_desert" gives
    // 12 at once, while "desert_12" fails on "desert" and then gives 12.
    const auto id = engine::ParseInteger(name.substr(0, separator)).or_else([&] {
        return engine::ParseInteger(name.substr(separator + 1));
    });
    if (id) AddUnique(entries, *id, std::ref(bodykit));
}

void ReportCorruptedList(const Json& data, std::string_view key) {
    Novaru::Core::Analysis::Log::Error(
        fmt::format("GameData.Instance.vehiclesDataStorage is corrupted in key '{}'!!!", key));
    engine::LogInfo("GameData.Instance.vehiclesDataStorage[{}] -> []", key);
    engine::LogInfo("GameData.Instance.vehiclesDataStorage -> {}", Json(data.ToText()).ToText());
}

}  // namespace

void ImportComponentsVehicleInfo(std::span<const Ref<HangarVehicle>> vehicles, const Json& data, std::string_view key) {
    EntriesById entries;
    // The index is complete before a record is loaded, so a bad name or a repeated id throws while
    // the entries are still unchanged.
    for (const Ref<HangarVehicle>& vehicle : vehicles)
        AddUnique(entries, vehicle->IdFromObjectName(), std::ref(*vehicle->Info()));
    LoadRecords(entries, data, key, "VehicleInfo");
}

// Takes its arguments by value because the coroutine keeps them in its own frame; a span or
// reference could outlive what it points to if the task ran after the caller had returned.
engine::Task<> ImportComponentsVehicleInfo_Async(std::vector<Ref<HangarVehicle>> vehicles, Json data, std::string key) {
    ImportComponentsVehicleInfo(vehicles, data, key);
    co_return;
}

void ImportComponentsBodykitInEditor(std::span<const Ref<BodykitInEditor>> bodykits, const Json& data,
                                     std::string_view key) {
    engine::LogInfo("ImportComponentsBodykitInEditor");
    EntriesById entries;
    for (const Ref<BodykitInEditor>& bodykit : bodykits) IndexByName(entries, *bodykit);
    // A value that is not a list is reported, and the kits keep what they have.
    if (data[key].IsArray()) LoadRecords(entries, data, key, "body kit");
    else ReportCorruptedList(data, key);
}

void ImportComponentsModuleInfos(TankModuleInfos& modules, const Json& data, std::string_view key) {
    ForEachEntry(JsonPrefs(data), key, RequireObject);
    modules.LoadFromDictionary(data[key].Items().at(0));
}

}  // namespace HelpTools
