#pragma once
#include <map>
#include <stdexcept>
#include <string_view>

#include "engine/core/Enum.h"

namespace engine {
class SceneObject;
}

/// The only place where tags, names of layers and keys of statistics are spelled out.
namespace Novaru::LiteralKeys {

/// The tags that mark units, zones of critical hits, the map's borders and what cameras ignore.
struct Tag {
    NAMED_ENUM_MEMBER(Key, int, Player, Friend, Enemy, CritZone, OutOfMapWarningCollider, OutOfMapCollider,
                      IgnoreMaterial, IgnoreCameraCollision)

    static const std::map<Key, std::string_view>& Items();
    static bool CompareTag(const engine::SceneObject& object, Key key);
};

/// The layers that units, bonuses, terrain and water live on. A key is not the number of its layer.
struct Layer {
    NAMED_ENUM_MEMBER(Key, int, Default, Player, Friend, Enemy, Bonus, Terrain, Water, ParallelWorld, TankBumper,
                      OutOfMap, IgnoreRaycast)

    static const std::map<Key, std::string_view>& Items();
};

/// A figure of a unit in battle.
NAMED_ENUM(StatisticKey, int, Health, Score, Kills, Deaths, Existance, Attack, RoF, Speed, MaxArmor, Regen, Shield,
           DamageRatio, RocketAttack, IRCMRoF)

/// The short keys of the network properties that hold a unit's figures.
struct StatisticType {
    static constexpr std::string_view GetKey(StatisticKey key) {
        constexpr std::string_view KEYS[] = {"hl", "sc",  "kl", "dt", "ex",  "at", "rf",
                                             "sp", "mar", "rg", "sh", "tdr", "ra", "ir"};
        if (std::size_t(key) >= std::size(KEYS)) throw std::out_of_range("no figure of a unit");
        return KEYS[std::size_t(key)];
    }
};

}  // namespace Novaru::LiteralKeys
