#include "game/state/profile/BattleInventory.h"

#include "engine/crypto/Digest.h"
#include "game/state/catalogue/consumables/ConsumableInfo.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/AccountKey.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/IGameScene.h"

namespace {

constexpr std::string_view SAVE_PREFIX = "BattleItem:", ACCOUNT_KEY = "BattleItemsAccount";

std::string KeyOf(int slot) { return fmt::format("{0}{1}", SAVE_PREFIX, slot); }

/// Another account, perhaps on another server, finds what it has packed itself. The last one's slots are kept for it.
void TakeOwnSlots(const ProfileInfo& profile) {
    engine::Preferences& preferences = engine::Preferences::Current();
    const std::string account = engine::Sha256Hex(AccountKey(profile));
    const std::string last = preferences.GetString(ACCOUNT_KEY, account);
    preferences.SetString(ACCOUNT_KEY, account);
    if (last == account) return;
    BattleInventory::battleInventoryList->fill(BattleInventory::EMPTY);
    for (int slot = 0; slot < BattleInventory::CAPACITY; ++slot) {
        const std::string key = KeyOf(slot);
        preferences.SetInt(key + ' ' + last, preferences.GetInt(key, BattleInventory::EMPTY));
        preferences.SetInt(key, preferences.GetInt(key + ' ' + account, BattleInventory::EMPTY));
    }
}

}  // namespace

void BattleInventory::LoadInventory(const ProfileInfo& profile) {
    battleInventoryList->fill(EMPTY);
    FillStoredSlots(profile);
}

void BattleInventory::FillStoredSlots(const ProfileInfo& profile) {
    TakeOwnSlots(profile);
    for (int slot = 0; slot < CAPACITY; ++slot) {
        const int id = engine::Preferences::Current().GetInt(KeyOf(slot), EMPTY);
        if (battleInventoryList->at(slot) == EMPTY && OwnedCount(id, profile) > 0 && !Holds(id))
            battleInventoryList->at(slot) = id;
    }
}

void BattleInventory::SaveInventory() {
    for (int slot = 0; slot < CAPACITY; ++slot)
        engine::Preferences::Current().SetInt(KeyOf(slot), battleInventoryList->at(slot));
}

void BattleInventory::PackNewSupplies(const engine::OrderedMap<int, int>& countsBefore, const ProfileInfo& profile) {
    if (IGameScene::Battle) return;  // the slots of a running battle stay as they are
    for (int& id : *battleInventoryList)
        if (OwnedCount(id, profile) == 0) id = EMPTY;
    FillStoredSlots(profile);  // a slot whose supply was used up takes the same again
    for (const auto& [id, count] : profile.consumableInventory) {
        const int* before = countsBefore.Find(id);
        const auto slot = std::ranges::find(*battleInventoryList, EMPTY);
        if (count <= (before ? *before : 0) || Holds(id) || slot == battleInventoryList->end()) continue;
        *slot = id;
        SaveInventory();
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
