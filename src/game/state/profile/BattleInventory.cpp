#include "game/state/profile/BattleInventory.h"

#include "game/state/catalogue/consumables/ConsumableInfo.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/ProfileInfo.h"

namespace {

constexpr std::string_view SAVE_PREFIX = "BattleItem:";

std::string KeyOf(int slot) { return fmt::format("{0}{1}", SAVE_PREFIX, slot); }

}  // namespace

void BattleInventory::LoadInventory(const ProfileInfo& profile) {
    battleInventoryList->fill(EMPTY);
    for (int slot = 0; slot < CAPACITY; ++slot) {
        const int id = engine::Preferences::Current().GetInt(KeyOf(slot), EMPTY);
        if (OwnedCount(id, profile) > 0 && !Holds(id)) battleInventoryList->at(slot) = id;
    }
}

void BattleInventory::SaveInventory() {
    for (int slot = 0; slot < CAPACITY; ++slot)
        engine::Preferences::Current().SetInt(KeyOf(slot), battleInventoryList->at(slot));
}

int BattleInventory::OwnedCount(int id, const ProfileInfo& profile) {
    const int* count = profile.consumableInventory.Find(id);
    return count ? std::max(*count, 0) : 0;
}

int BattleInventory::CountForBattle(int id, const GameData& gameData, const ProfileInfo& profile) {
    const ConsumableInfo* consumable = gameData.consumableInfos.Find(id);
    return consumable ? std::min(OwnedCount(id, profile), consumable->maxInBattle) : 0;
}

engine::OrderedMap<int, int> BattleInventory::GetBattleInventoryDic(const GameData& gameData,
                                                                    const ProfileInfo& profile) {
    engine::OrderedMap<int, int> counts;
    for (const int id : *battleInventoryList)
        if (id != EMPTY) counts.Set(id, CountForBattle(id, gameData, profile));
    return counts;
}
