/*
 * Reads the consumables from the server's data and indexes them by id, by battle object and by
 * single effect. Add fills all three tables together, so they agree with each other.
 */
#include "game/state/catalogue/consumables/ConsumableCatalog.h"

#include "game/common/logging/Log.h"
#include "game/state/config/OptionRecords.h"

using namespace Novaru::Core::Engine;
using Novaru::Core::Analysis::Log;

std::optional<ConsumableCatalog> ConsumableCatalog::LoadConsumableInfos(const engine::Json& tanksData) {
    const engine::Json* list = tanksData.Find("consumables");
    // Both cases end without a catalogue; only the message tells a missing list from one of the
    // wrong kind.
    if (!list || !list->IsArray()) {
        Log::Error(list ? "Invalid consumable info format in server data"
                        : "No consumable info presented in data received from server!",
                   true);
        return std::nullopt;
    }
    ConsumableCatalog catalog;
    ForEachEntry(JsonPrefs(tanksData), "consumables",
                 [&](const engine::Json& entry) { catalog.Add(ConsumableInfo(entry)); });
    return catalog;
}

void ConsumableCatalog::Add(const ConsumableInfo& consumable) {
    AddUnique(consumableInfos, consumable.id, consumable);
    if (consumable.effects.size() == 1) BotBonusEffects.Add(consumable.id, consumable.effects.front());
    // Most fields of the index come from the template's name: a consumable whose name is no
    // MiscGameItem is simply not listed there, and two with the same one are refused.
    if (const auto item = engine::FromName<MiscGameItem>(consumable.prefabName))
        AddUnique(MiscBattleItemID, *item, consumable.id);
}
