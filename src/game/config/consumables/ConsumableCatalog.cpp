/*
 * Builds the consumable catalogue from the server's data, with side indexes for bots and battle
 * items. A missing or misshapen list is logged and gives no catalogue, while an empty array gives
 * an empty one.
 */
#include "game/config/consumables/ConsumableCatalog.h"

#include "game/common/logging/Log.h"

using Novaru::Core::Analysis::Log;

std::optional<ConsumableCatalog> ConsumableCatalog::LoadConsumableInfos(const engine::Json& tanksData) {
    const engine::Json* list = tanksData.Find("consumables");
    if (!list || !list->IsArray()) {
        Log::Error(list ? "Invalid consumable info format in server data"
                        : "No consumable info presented in data received from server!",
                   true);
        return std::nullopt;
    }
    ConsumableCatalog catalog;
    for (const engine::Json& element : list->Items()) catalog.Add(ConsumableInfo(element));
    return catalog;
}

void ConsumableCatalog::Add(const ConsumableInfo& consumable) {
    if (consumableInfos.contains(consumable.id))
        throw std::invalid_argument(fmt::format("TanksData: two consumables have the id {}", consumable.id));
    consumableInfos.Add(consumable.id, consumable);
    // Zero or several effects leave the consumable out of this index.
    if (consumable.effects.size() == 1) BotBonusEffects.Add(consumable.id, consumable.effects.front());

    // A prefab name that is no MiscGameItem is allowed; two ids for one item throw.
    const auto item = engine::FromName<MiscGameItem>(consumable.prefabName);
    if (item && !MiscBattleItemID.emplace(*item, consumable.id).second)
        throw std::invalid_argument("TanksData: two consumables bring a " + consumable.prefabName);
}
