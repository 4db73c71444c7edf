/*
 * Collects the settings of the known ad networks by name and keeps TapJoy's as a plain reader.
 */
#include "game/state/config/sections/services/AdsServicesGroup.h"

#include "game/state/config/OptionRecords.h"

namespace Novaru::Core::Engine {

namespace {

// A network missing from this list is ignored, even if the section has it.
constexpr const char* PARSING_KEYS_FOR_ADS_SERVICES[] = {"EngineAds", "ChartBoost", "GoogleAdMob", "ApplovinMax"};

}  // namespace

bool AdsServicesGroup::TakePrefs(JsonPrefs& options) {
    const auto section = FindSection(options, ParsingKey());
    if (!section) return true;
    if (auto tapJoy = FindSection(*section, "TapJoy")) TapJoyPrefs = std::move(tapJoy);
    // Needed because try_emplace leaves an existing entry as it is.
    AdsServicesCommon.clear();
    for (const char* key : PARSING_KEYS_FOR_ADS_SERVICES)
        if (const auto network = FindSection(*section, key)) AdsServicesCommon.try_emplace(key, key, *network);
    SetIsSet(true);
    return true;
}

}  // namespace Novaru::Core::Engine
