/*
 * Reads the list of maps from the options into MapsInfoCommon records and marks the group as set.
 */
#include "game/state/config/sections/battle/MapsGroup.h"

#include "game/state/config/OptionRecords.h"

namespace Novaru::Core::Engine {

MapsInfoCommon::MapsInfoCommon(const JsonPrefs& map)
    : IsEnabled(map.ValueBool("isEnabled")),
      IsTutorialMap(map.ValueBool("tutorMap")),
      MapLevel(map.ValueInt("mapLevel")),
      MapId(map.ValueInt("mapId")),
      FuelRequired(map.ValueInt("fuelRequired")) {}

bool MapsGroup::TakePrefs(JsonPrefs& options) {
    // Without the key this method leaves the old list in place, and ReportMissing decides the
    // result.
    if (!options.Contains(ParsingKey())) return ReportMissing();
    MapsList = GetListOfTypeOrEmpty<MapsInfoCommon>(options, ParsingKey());
    SetIsSet(true);
    return true;
}

}  // namespace Novaru::Core::Engine
