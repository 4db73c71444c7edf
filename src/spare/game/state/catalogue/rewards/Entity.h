#pragma once
#include "engine/data/Json.h"
#include "game/common/prices/Price.h"
#include "game/common/prices/SimplePrice.h"
#include "game/state/catalogue/rewards/BgColorType.h"
#include "game/state/catalogue/rewards/EntityTypes.h"

class GameData;

namespace Novaru {

/// One thing that the player gets: money, consumables, or a pattern or decal for some time.
class Entity {
public:
    /// Reads a reward, on the main thread only, because it looks up the consumables' catalogue.
    explicit Entity(const engine::Json& reward);

    /// The reward's money; 0 silver if it names none.
    Core::Prices::Common::Price Price() const;
    std::string Text() const;
    std::string GetSprite(bool isConsumableFramed, const GameData& gameData) const;

    Core::Enums::EntityTypes type = Core::Enums::EntityTypes::money;
    int id = 0;
    int amount = 0;
    float lifeTime = 0;  // in seconds
    std::optional<Core::Prices::Common::SimplePrice> price;
    Core::Enums::BgColorType bgType = Core::Enums::BgColorType::none;

private:
    void ReadConsumable(const engine::Json& consumable);
};

}  // namespace Novaru
