/*
 * Reads a consumable kit from the options: the shared item fields, its icon and localization key,
 * and its optional items.
 */
#include "game/state/catalogue/units/data/ConsumableKitInfoCommon.h"

#include "game/state/config/OptionRecords.h"

namespace Novaru::Core::ConsumableKits::Common {

ConsumableKitInfoCommon::ConsumableKitInfoCommon(const JsonPrefs& kit)
    : EntityDataCommon(kit), Icon(kit.ValueString("icon")), LocalizationKey(kit.ValueString("localizationKey")) {
    // Items stays unset without the key, whereas an empty list gives a set but empty vector.
    if (!kit.Contains("items")) return;
    Items.emplace();
    Engine::ForEachEntry(kit, "items",
                         [&](const engine::Json& item) { Items->emplace_back(Engine::RequireObject(item)); });
}

}  // namespace Novaru::Core::ConsumableKits::Common
