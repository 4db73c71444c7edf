#include "game/state/catalogue/items/Bodykit.h"

#include "game/state/catalogue/items/BodykitInEditor.h"
#include "game/state/catalogue/items/IShopSelection.h"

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
    LoadUnblockedMark();
}

std::optional<Novaru::Core::Prices::Common::Price> Bodykit::Price() const {
    const int group = IShopSelection::CurrentVehicle ? IShopSelection::CurrentVehicleGroup() : 0;
    if (group < 1 || group > std::ssize(pricesToGroups)) return {};
    return pricesToGroups[group - 1];
}
