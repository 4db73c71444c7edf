#pragma once
#include "game/common/prices/SimplePrice.h"
#include "game/state/catalogue/rewards/EntityTypes.h"

class GameData;

/// What the records of rewards share: where a reward's details lie, and how the windows show it.
namespace Novaru::RewardTools {

/// The money, the number of consumables or the time for which a pattern or decal is given; empty for other kinds.
std::string Text(Core::Enums::EntityTypes type, const Core::Prices::Common::SimplePrice& money, int amount,
                 int seconds);
/// Empty for a consumable that the catalogue lacks.
std::string ConsumableSprite(const GameData& gameData, int id, bool isFramed);

/// The key of the object that says more about a reward of this kind; empty for the kinds that have none.
std::string_view DetailsKey(Core::Enums::EntityTypes type);
/// Returns the reward's details object, and logs if one that is expected is missing.
engine::Json Details(const engine::Json& reward, Core::Enums::EntityTypes type);

}  // namespace Novaru::RewardTools
