#pragma once

#include "game/features/battle/core/BattleLayers.h"

class VehicleController;

/// Decides which units of a battle are friends, and holds a few rules that all of its parts share. A unit may be null.
struct StaticContainer {
    static constexpr int DEFAULT_SHELL_TYPE = 0;
    static constexpr const char* EnemyTag = "Enemy";

    static int DefaultShellType() { return DEFAULT_SHELL_TYPE; }
    static int EnemyLayerMask() { return 1 << BattleLayers::EnemyLayer(); }
    static int ParallelWorldLayer() { return BattleLayers::ParallelWorldLayer(); }

    /// Whether a mine, grenade or turret spares the victim: its owner and, outside a deathmatch, his team.
    static bool IsFriendOfItemOwner(const VehicleController* victim, const VehicleController* owner);
    /// Two different units of one team, or in a deathmatch of one clan.
    static bool AreFriends(const VehicleController* first, const VehicleController* second);
    static bool AreFriends(int firstPlayerId, int secondPlayerId);
    static bool AreClanmates(const VehicleController* first, const VehicleController* second);

    static void TakeGoldBonus(int amount);
    static void TakeSilverBonus(int amount);
};
