/*
 * Decides by a reward's kind where its details lie in the JSON and which of its values is shown as
 * text. Kinds without a case of their own fall to the defaults and give empty results. Details
 * takes its key from DetailsKey, so a new kind needs a case there before its details can be read.
 */
#include "game/state/catalogue/rewards/RewardTools.h"

#include "game/common/data/CollectionExtensions.h"
#include "game/common/localization/Clock.h"
#include "game/common/scene/MiscTools.h"
#include "game/state/catalogue/consumables/ConsumableInfo.h"
#include "game/state/config/GameData.h"

namespace Novaru::RewardTools {

using Core::Enums::EntityTypes;

// Reads only the argument that fits the kind, so callers may pass all three unchecked.
std::string Text(EntityTypes type, const Core::Prices::Common::SimplePrice& money, int amount, int seconds) {
    switch (type) {
        case EntityTypes::money: return money.ToPrice().LocalizedValue();
        case EntityTypes::consumable:
            return MiscTools::GetCultureSpecificFormatOfNumber(amount, GameData::Instance->cultureInfo);
        case EntityTypes::cam:
        case EntityTypes::decal: return Clock::GetTimerString(seconds, true);
        default: return {};
    }
}

std::string ConsumableSprite(const GameData& gameData, int id, bool isFramed) {
    return gameData.consumableInfos.contains(id) ? gameData.consumableInfos.at(id).GetIcon(isFramed) : std::string();
}

std::string_view DetailsKey(EntityTypes type) {
    switch (type) {
        case EntityTypes::money: return "money";
        case EntityTypes::consumable: return "consumable";
        case EntityTypes::cam: return "camouflage";
        case EntityTypes::decal: return "decal";
        default: return {};
    }
}

engine::Json Details(const engine::Json& reward, EntityTypes type) {
    engine::Json details = engine::Json::Object();
    // The key is tested first, so Extract is not asked for details that this kind never has.
    const bool isThere = !DetailsKey(type).empty() && CollectionExtensions::Extract(reward, DetailsKey(type), details);
    return isThere ? details : engine::Json();
}

}  // namespace Novaru::RewardTools
