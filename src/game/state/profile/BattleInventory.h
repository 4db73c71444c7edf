#pragma once
#include "engine/Engine.h"

class GameData;
class ProfileInfo;

/// The consumables that the player takes into battle. The slots outlive the hangar and are kept in the preferences,
/// for each account by itself.
class BattleInventory {
public:
    static constexpr int CAPACITY = 3;
    static constexpr int EMPTY = -1;
    using Slots = std::array<int, CAPACITY>;

    /// The consumable's id in each slot, or EMPTY.
    static inline engine::PerRun<Slots> battleInventoryList{Slots{EMPTY, EMPTY, EMPTY}};

    /// Reads the stored slots. A consumable that the player no longer owns leaves its slot empty.
    static void LoadInventory(const ProfileInfo& profile);
    static void SaveInventory(const ProfileInfo& profile);
    /// Packs what the player has got since he owned these counts, as far as there are free slots.
    static void PackNewSupplies(const engine::OrderedMap<int, int>& countsBefore, const ProfileInfo& profile);
    static bool Holds(int id) { return id != EMPTY && std::ranges::count(*battleInventoryList, id) > 0; }
    static bool HasEmptyCell() { return std::ranges::count(*battleInventoryList, EMPTY) > 0; }

    /// How many of the consumable the player owns.
    static int OwnedCount(int id, const ProfileInfo& profile);
    /// How many of them one battle allows.
    static int CountForBattle(int id, const GameData& gameData, const ProfileInfo& profile);
    /// The counts of the filled slots by consumable id, in the slots' order.
    static engine::OrderedMap<int, int> GetBattleInventoryDic(const GameData& gameData, const ProfileInfo& profile);
};
