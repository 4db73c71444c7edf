#pragma once
#include "engine/Engine.h"
#include "game/state/catalogue/items/IStatGainer.h"
#include "game/state/catalogue/items/SceneShopItem.h"
#include "game/state/catalogue/units/data/UnitParameter.h"

class BodykitInEditor;
namespace ui {
class Sprite;
}

/// A pattern or a decal as the shops sell it. Its gains are shares of the unit's base values.
class Bodykit : public Novaru::Core::Shops::SceneShopItem, public IStatGainer {
public:
    std::string Description() const override { return description; }
    /// The price for the group of the shops' current unit; none if the price list lacks that group.
    std::optional<Novaru::Core::Prices::Common::Price> Price() const override;
    double Lifetime() const { return lifetime; }
    /// The sprite on the definition's object; none without one, and outside the hangar.
    const engine::Ref<ui::Sprite>& IconSprite() const { return _iconSprite; }
    /// The id with at least two digits.
    std::string IdString() const { return fmt::format("{:02}", id); }

    float Damage() const override { return damageGain; }
    float RocketDamage() const override { return rocketDamageGain; }
    float Armor() const override { return armorGain; }
    float Speed() const override { return speedGain; }
    float ROF() const override { return rofGain; }
    float IRCMROF() const override { return ircmRofGain; }
    float Magazine() const override { return magazineGain; }
    float Reload() const override { return reloadGain; }
    /// 0 for a parameter that no bodykit changes.
    float GetParameterValue(Novaru::Core::UnitsData::Common::UnitParameter parameter) const;
    /// The gains in the player's language, a line each, such as "+3% armor".
    std::string GetBonusesText() const;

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

private:
    engine::Ref<ui::Sprite> _iconSprite;
};
