#include "game/state/profile/BattleInventory.h"

#include "game/state/catalogue/consumables/ConsumableInfo.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/AccountKey.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/IGameScene.h"

namespace {

constexpr std::string_view SAVE_PREFIX = "BattleItem:";

std::string KeyOf(int slot, const ProfileInfo& profile) {
    return AccountPreference(profile, fmt::format("{0}{1}", SAVE_PREFIX, slot));
}

}  // namespace

void BattleInventory::LoadInventory(const ProfileInfo& profile) {
    battleInventoryList->fill(EMPTY);
    for (int slot = 0; slot < CAPACITY; ++slot) {
        const int id = engine::Preferences::Current().GetInt(KeyOf(slot, profile), EMPTY);
        if (OwnedCount(id, profile) > 0 && !Holds(id)) battleInventoryList->at(slot) = id;
    }
}

void BattleInventory::SaveInventory(const ProfileInfo& profile) {
    for (int slot = 0; slot < CAPACITY; ++slot)
        engine::Preferences::Current().SetInt(KeyOf(slot, profile), battleInventoryList->at(slot));
}

void BattleInventory::PackNewSupplies(const engine::OrderedMap<int, int>& countsBefore, const ProfileInfo& profile) {
    if (IGameScene::Battle) return;  // the slots of a running battle stay as they are
    LoadInventory(profile);          // a slot whose supply was used up takes the same again
    for (const auto& [id, count] : profile.consumableInventory) {
        const int* before = countsBefore.Find(id);
        const auto slot = std::ranges::find(*battleInventoryList, EMPTY);
        if (count <= (before ? *before : 0) || Holds(id) || slot == battleInventoryList->end()) continue;
        *slot = id;
        SaveInventory(profile);
    }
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
