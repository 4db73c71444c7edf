#pragma once
#include <span>

#include "engine/Engine.h"

class BodykitInEditor;
class HangarVehicle;
class TankModuleInfos;

/// Copies the records of a list of the options' "TanksData" into the hangar's objects that have their ids.
/// A record without an object is a warning, and one that cannot be read is left out with an error. An id that two
/// objects have throws.
namespace HelpTools {

void ImportComponentsVehicleInfo(std::span<const engine::Ref<HangarVehicle>> vehicles, const engine::Json& data,
                                 std::string_view key);
/// The asynchronous import of unit records; a failure is thrown through the task.
engine::Task<> ImportComponentsVehicleInfo_Async(std::vector<engine::Ref<HangarVehicle>> vehicles, engine::Json data,
                                                 std::string key);
/// An object is named like "12_desert" or "desert_12".
void ImportComponentsBodykitInEditor(std::span<const engine::Ref<BodykitInEditor>> bodykits, const engine::Json& data,
                                     std::string_view key);
/// Takes the first record, which must be there.
void ImportComponentsModuleInfos(TankModuleInfos& modules, const engine::Json& data, std::string_view key);

}  // namespace HelpTools
