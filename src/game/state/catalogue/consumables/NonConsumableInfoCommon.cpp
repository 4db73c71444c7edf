/*
 * Fills a reusable battle item from a JSON dictionary, one required value after another.
 */
#include "game/state/catalogue/consumables/NonConsumableInfoCommon.h"

#include "game/common/data/CollectionExtensions.h"

namespace Novaru::Core::Consumables::Common {

NonConsumableInfoCommon::NonConsumableInfoCommon(const engine::Json& dictionary) {
    // The result of Extract is ignored, so a missing value does not stop the reads after it; the
    // numbers other than Id then stay at -1.
    const auto read = [&](std::string_view key, auto& value) {
        CollectionExtensions::Extract(dictionary, key, value, true);
    };
    read("id", Id);
    read("name", Name);
    read("prefabName", PrefabName);
    read("interceptionProbability", InterceptionProbability);
    read("flightDistance", FlightDistance);
    read("flightSpeed", FlightSpeed);
    read("captureTime", CaptureTime);
    read("reloadTime", ReloadTime);
    read("duration", Duration);
}

}  // namespace Novaru::Core::Consumables::Common
