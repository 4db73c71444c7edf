#pragma once
#include <map>
#include <string>

/// The weapon models that soldiers can carry in a battle.
namespace BattleWeapons {

using Paths = std::map<int, std::string>;
constexpr auto WEAPON_BUNDLE_NAME = "battle_weapons";

/// The resource path of each model by its weapon id. The bundle stays loaded, so it is listed once in a run.
const Paths& WeaponPrefabPaths();

}  // namespace BattleWeapons
