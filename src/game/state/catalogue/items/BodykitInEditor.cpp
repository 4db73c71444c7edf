/*
 * Converts a bodykit's definition to an options record and back. Writing takes the component's own
 * fields, while reading first parses the whole record into a BodykitDataCommon and then copies
 * from it, so a failure while parsing leaves the component as it was.
 */
#include "game/state/catalogue/items/BodykitInEditor.h"

#include "game/state/catalogue/units/data/BodykitDataCommon.h"

using namespace Novaru::Core::UnitsData::Common;
using engine::Json;
using Novaru::Core::Prices::Common::Price;

COMPONENT(BodykitInEditor);

Json BodykitInEditor::ToDictionary() const {
    // The prices keep their order, because a price's place in the array stands for the unit's
    // group: the first one belongs to group 1.
    return Json::Object(
        {{"id", id},
         {"hidden", isHidden},
         {"vip", isVip},
         {"special", isSpecial},
         {"availabilityLevel", availabilityLevel},
         {"position", position},
         {"lifetime", lifetime},
         {"damageGain", damageGain},
         {"rocketDamageGain", rocketDamageGain},
         {"armorGain", armorGain},
         {"rofGain", rofGain},
         {"ircmRofGain", ircmRofGain},
         {"speedGain", speedGain},
         {"pricesToGroups", Json::ArrayOf(pricesToGroups | std::views::transform(&Price::ToDictionary))},
         {"reloadTimeGain", reloadTimeGain},
         {"magazineGain", magazineGain},
         {"description", description}});
}

void BodykitInEditor::LoadFromDictionary(const Json& record) {
    const BodykitDataCommon data{JsonPrefs(record)};
    id = data.Id;
    isHidden = data.IsHidden;
    isVip = data.IsVip;
    isSpecial = data.IsSpecial;
    availabilityLevel = data.AvailabilityLevel;
    position = data.Position;
    lifetime = data.Lifetime;
    // The lookups use at(), which throws for a missing parameter instead of taking it as 0, so the
    // parsed data must hold an entry for each gain read here, even one without effect.
    damageGain = data.Parameters.at(UnitParameter::Damage);
    rocketDamageGain = data.Parameters.at(UnitParameter::RocketDamage);
    speedGain = data.Parameters.at(UnitParameter::Speed);
    armorGain = data.Parameters.at(UnitParameter::Armor);
    rofGain = data.Parameters.at(UnitParameter::RoF);
    ircmRofGain = data.Parameters.at(UnitParameter::IRCMRoF);
    reloadTimeGain = data.Parameters.at(UnitParameter::ReloadTime);
    magazineGain = data.Parameters.at(UnitParameter::Magazine);
    description = data.Description;
    pricesToGroups = data.PricesToGroups;
    // Set last, so the mark appears only after all values have been taken over. ToDictionary()
    // does not write it.
    isLoadedFromServer = true;
}
