/*
 * Adds the listed video networks to those already held and puts them all in order.
 */
#include "game/state/config/sections/services/AdsVideoSettingsGroup.h"

#include "game/state/config/OptionRecords.h"

namespace Novaru::Core::Engine {

bool AdsVideoSettingsGroup::TakePrefs(JsonPrefs& options) {
    if (!options.Contains(ParsingKey())) return true;
    ForEachEntry(options, ParsingKey(),
                 [&](const engine::Json& network) { AdsVideoSettingInfos.emplace_back(network); });
    // Sorting is stable: with priorities 2, 1, 2 the two networks of priority 2 keep their order
    // of arrival.
    std::ranges::stable_sort(AdsVideoSettingInfos, {}, &AdsVideoSetting::Priority);
    SetIsSet(true);
    return true;
}

}  // namespace Novaru::Core::Engine
