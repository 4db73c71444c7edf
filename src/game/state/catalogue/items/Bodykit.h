#pragma once
#include "game/state/catalogue/items/SceneShopItem.h"

class BodykitInEditor;

/// A pattern or a decal as the shops sell it. Its gains are shares of the unit's base values.
class Bodykit : public Novaru::Core::Shops::SceneShopItem {
public:
    std::string Description() const override { return description; }
    /// The price for the group of the shops' current unit; none if the price list lacks that group.
    std::optional<Novaru::Core::Prices::Common::Price> Price() const override;
    double Lifetime() const { return lifetime; }

    double lifetime;  // of the rent, in hours
    float damageGain;
    float rocketDamageGain;
    float speedGain;
    float armorGain;
    float rofGain;
    float magazineGain;
    float reloadGain;
    float ircmRofGain;
    std::string description;
    std::vector<Novaru::Core::Prices::Common::Price> pricesToGroups;

protected:
    Bodykit(const BodykitInEditor& definition, std::string_view markPrefix);
};
