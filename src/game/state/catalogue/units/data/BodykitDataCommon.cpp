/*
 * Reads a pattern or decal from the options: the shared item fields first, then its lifetime,
 * gains, description and prices per unit group.
 */
#include "game/state/catalogue/units/data/BodykitDataCommon.h"

#include "game/state/config/OptionRecords.h"

namespace Novaru::Core::UnitsData::Common {

namespace {

ParameterTable ReadGains(const JsonPrefs& bodykit) {
    using enum UnitParameter;
    // TurretRotationSpeed, BulletSpeed and FireRange get no entry, so at() throws for them.
    return {{Armor, bodykit.ValueFloat("armorGain")},
            {Damage, bodykit.ValueFloat("damageGain")},
            {Speed, bodykit.ValueFloat("speedGain")},
            {RoF, bodykit.ValueFloat("rofGain")},
            {RocketDamage, bodykit.ValueFloat("rocketDamageGain")},
            {IRCMRoF, bodykit.ValueFloat("ircmRofGain")},
            {Magazine, bodykit.ValueFloat("magazineGain")},
            {ReloadTime, bodykit.ValueFloat("reloadTimeGain")}};
}

}  // namespace

BodykitDataCommon::BodykitDataCommon(const JsonPrefs& bodykit)
    : EntityDataCommon(bodykit),
      Lifetime(bodykit.ValueDouble("lifetime")),
      Parameters(ReadGains(bodykit)),
      Description(bodykit.ValueString("description")) {
    // The order of the list carries the group: the price for group 3 must be the third entry, at
    // index 2.
    Engine::ForEachEntry(bodykit, "pricesToGroups", [&](const engine::Json& price) {
        PricesToGroups.push_back(Prices::Common::Price::FromDictionary(Engine::RequireObject(price)));
    });
}

}  // namespace Novaru::Core::UnitsData::Common
