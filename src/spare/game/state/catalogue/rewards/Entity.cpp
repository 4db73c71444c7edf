/*
 * Reads a reward from JSON into one typed entity, then derives its price, text and sprite from
 * those fields. The type is read first, since it decides where the details lie and which of them
 * count.
 */
#include "game/state/catalogue/rewards/Entity.h"

#include "game/common/data/CollectionExtensions.h"
#include "game/common/logging/Log.h"
#include "game/state/catalogue/consumables/ConsumableInfo.h"
#include "game/state/catalogue/rewards/RewardTools.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/ProfileInfo.h"

namespace Novaru {

using namespace CollectionExtensions;
using Core::Analysis::Log;
using Core::Enums::EntityTypes;
using Core::Prices::Common::SimplePrice;
using engine::Json;

Entity::Entity(const Json& reward) {
    if (!Extract(reward, "type", type)) Log::Error(engine::Format("Entity parsing errors!!! type  = {0}", type));
    Extract(reward, "backColor", bgType, false);
    if (reward["price"].IsObject()) price = SimplePrice::FromDictionary(reward["price"]);

    const Json details = RewardTools::Details(reward, type);
    // Without details the entity keeps its type, its colour and any price read above.
    if (!details.IsObject()) return;
    if (type == EntityTypes::money) {
        // For money the details are themselves the price and replace one read from "price".
        price = SimplePrice::FromDictionary(details);
        return;
    }
    Extract(details, "id", id, false);
    if (type == EntityTypes::consumable) ReadConsumable(details);
    else lifeTime = float(ExtractOrDefault<int>(details, "lifetime"));
}

void Entity::ReadConsumable(const Json& consumable) {
    if (!consumable.Has("amount")) return;
    // The id must already be read, as it is the key into the catalogue. For an unknown consumable
    // the amount stays 0.
    if (GameData::Instance->consumableInfos.contains(id)) Extract(consumable, "amount", amount, false);
    else Log::Error(engine::Format("Reference for unknown consumable! id = {0}", id));
}

Core::Prices::Common::Price Entity::Price() const { return price.value_or(SimplePrice()).ToPrice(); }

std::string Entity::Text() const {
    return RewardTools::Text(type, price.value_or(SimplePrice()), amount, engine::RoundToInt(lifeTime));
}

std::string Entity::GetSprite(bool isConsumableFramed, const GameData& gameData) const {
    switch (type) {
        case EntityTypes::money: return ProfileInfo::GetBankSpriteByPriceRange(Price());
        case EntityTypes::consumable: return RewardTools::ConsumableSprite(gameData, id, isConsumableFramed);
        case EntityTypes::cam:
        // The sprite's name is the id with at least two digits: 7 gives "07".
        case EntityTypes::decal: return engine::ToText(id, "D2");
        default: return {};
    }
}

}  // namespace Novaru
