/*
 * Turns a bodykit's editor definition into a shop item and answers what it costs and what it adds
 * to a unit. The price depends on the vehicle now chosen in the shop, so it can change while the
 * bodykit stays the same.
 */
#include "game/hangar/shops/items/Bodykit.h"

#include "game/hangar/shops/Shop.h"
#include "game/hangar/shops/items/BodykitInEditor.h"

using Novaru::Core::UnitsData::Common::UnitParameter;

Bodykit::Bodykit(const BodykitInEditor& definition, std::string_view markPrefix)
    : SceneShopItem(markPrefix),
      lifetime(definition.lifetime),
      damageGain(definition.damageGain),
      rocketDamageGain(definition.rocketDamageGain),
      speedGain(definition.speedGain),
      armorGain(definition.armorGain),
      rofGain(definition.rofGain),
      magazineGain(definition.magazineGain),
      reloadGain(definition.reloadTimeGain),
      ircmRofGain(definition.ircmRofGain),
      description(definition.description),
      pricesToGroups(definition.pricesToGroups) {
    id = definition.id;
    isHidden = definition.isHidden;
    isVip = definition.isVip;
    isSpecial = definition.isSpecial;
    availabilityLevel = definition.availabilityLevel;
    // Comes last, when the id and the other fields are already set.
    LoadUnblockedMark();
}

// Groups count from 1 and the list from 0. With three prices, group 3 takes the one at index 2,
// while group 4 has none. No current vehicle counts as group 0, which has no price either.
std::optional<Novaru::Core::Prices::Common::Price> Bodykit::Price() const {
    const int group = Shop::CurrentVehicle ? Shop::CurrentVehicleGroup() : 0;
    if (group < 1 || group > std::ssize(pricesToGroups)) return {};
    return pricesToGroups[group - 1];
}

float Bodykit::GetParameterValue(UnitParameter parameter) const {
    switch (parameter) {
        case UnitParameter::Armor: return armorGain;
        case UnitParameter::Damage: return damageGain;
        case UnitParameter::Speed: return speedGain;
        case UnitParameter::RoF: return rofGain;
        case UnitParameter::RocketDamage: return rocketDamageGain;
        case UnitParameter::IRCMRoF: return ircmRofGain;
        case UnitParameter::Magazine: return magazineGain;
        case UnitParameter::ReloadTime: return reloadGain;
        // A parameter that bodykits do not touch gains nothing.
        default: return 0;
    }
}
