/*
 * Fills a unit's catalogue entry from its record, writes entries back as records, and answers
 * lookups by module or parameter. Loading takes the shop fields first, then the base parameters
 * and the upgrade lists, and sets the loaded mark last. One table of module types and list members
 * drives the loading, the writing and the lookup of upgrades, so the three agree on which list
 * belongs to which module. Ownership is not kept here but looked up in the profile by the unit's
 * id.
 */
#include "game/state/catalogue/units/VehicleInfo.h"

#include "game/state/catalogue/units/data/UnitInfoCommon.h"
#include "game/state/config/OptionRecords.h"
#include "game/state/profile/ProfileInfo.h"

using namespace Novaru::Core::UnitsData::Common;
using engine::Json;
using Novaru::Core::Engine::GetFlag;

namespace {

// A module type without a row here is neither loaded nor written, and UpgradesOf returns an empty
// list for it.
constexpr std::pair<ModuleType, VehicleInfo::ModuleUpgrades VehicleInfo::*> UPGRADE_LISTS[] = {
    {ModuleType::Cannon, &VehicleInfo::cannonUpgrades},
    {ModuleType::Reloader, &VehicleInfo::reloaderUpgrades},
    {ModuleType::Armor, &VehicleInfo::armorUpgrades},
    {ModuleType::Engine, &VehicleInfo::engineUpgrades},
    {ModuleType::Tracks, &VehicleInfo::tracksUpgrades}};

}  // namespace

Json VehicleInfo::ToDictionary() const {
    // A missing price is written as null, which LoadShopFields reads back as no price.
    Json record = Json::Object({{"id", id},
                                {"position", position},
                                {"ignoringCritHits", isIgnoringCritHits ? 1 : 0},
                                {"tankName", vehicleName},
                                {"tankGroup", vehicleGroup},
                                {"availabilityLevel", availabilityLevel},
                                {"price", price ? price->ToDictionary() : Json()},
                                {"baseArmor", engine::ToInt(baseArmor)},
                                {"baseDamage", engine::ToInt(baseDamage)},
                                {"baseRocketDamage", engine::ToInt(baseRocketDamage)},
                                {"baseSpeed", baseSpeed},
                                {"baseROF", baseROF},
                                {"baseMagazine", baseMagazine},
                                {"baseReloadTime", baseReloadTime},
                                {"turretRotationSpeed", turretRotationSpeed},
                                {"baseIrcmRof", baseIRCMROF}});
    WriteUpgrades(record);
    return record;
}

void VehicleInfo::LoadFromDictionary(const Json& record) {
    const JsonPrefs unit(record);
    LoadShopFields(unit);
    LoadBaseParameters(unit);
    LoadUnblockedMark();
    // Each list is replaced as a whole, so a repeated load does not append levels to the old ones.
    for (const auto& [module, list] : UPGRADE_LISTS)
        this->*list = UnitInfoCommon::FillModuleUpgrades(unit, UpgradesKeyOf(module));
    // A price that throws above leaves this mark as it was, though the fields read until then keep
    // their new values.
    isLoadedFromServer = true;
}

void VehicleInfo::LoadFromDictionary(Json& record) {
    // std::as_const picks the const overload; a plain call would choose this one again and recurse
    // without end.
    LoadFromDictionary(std::as_const(record));
    WriteUpgrades(record);
}

void VehicleInfo::LoadShopFields(const JsonPrefs& unit) {
    id = unit.ValueInt("id");
    position = unit.ValueInt("position");
    vehicleName = unit.ValueString("tankName");
    vehicleType = unit.ValueString("tankType");
    isHidden = GetFlag(unit, "hidden");
    isVip = GetFlag(unit, "vip");
    isSpecial = GetFlag(unit, "special");
    isComingSoon = GetFlag(unit, "comingSoon");
    isIgnoringCritHits = GetFlag(unit, "ignoringCritHits");
    vehicleGroup = unit.ValueInt("tankGroup");
    availabilityLevel = unit.ValueInt("availabilityLevel");
    // Cleared first so that a reload from a record without a price does not keep the old one.
    price.reset();
    if (!unit.Value("price").IsNull())
        price = Novaru::Core::Prices::Common::Price::FromDictionary(unit.ValueObjectDict("price"));
}

void VehicleInfo::LoadBaseParameters(const JsonPrefs& unit) {
    // Armor and both kinds of damage are read as whole numbers and only stored as floats.
    baseArmor = float(unit.ValueInt("baseArmor"));
    baseDamage = float(unit.ValueInt("baseDamage"));
    baseRocketDamage = float(unit.ValueInt("baseRocketDamage"));
    baseSpeed = unit.ValueFloat("baseSpeed");
    baseROF = unit.ValueFloat("baseROF");
    baseReloadTime = unit.ValueFloat("baseReloadTime");
    turretRotationSpeed = unit.ValueInt("turretRotationSpeed");
    baseMagazine = unit.ValueInt("baseMagazine");
    baseIRCMROF = unit.ValueFloat("baseIrcmRof");
}

void VehicleInfo::WriteUpgrades(Json& record) const {
    for (const auto& [module, list] : UPGRADE_LISTS)
        record.Set(UpgradesKeyOf(module),
                   Json::ArrayOf(this->*list | std::views::transform(&ModuleUpgrade::ToDictionary)));
}

// A unit counts as owned once the profile has an upgrades record under its id, whatever levels
// that record holds. ProfileInfo::Instance must be set before this is called.
bool VehicleInfo::IsPurchased() const { return ProfileInfo::Instance->vehicleUpgrades.contains(id); }

const VehicleInfo::ModuleUpgrades& VehicleInfo::UpgradesOf(ModuleType module) const {
    // Static, because callers get a reference that must outlive the call.
    static const ModuleUpgrades NO_UPGRADES;
    for (const auto& [type, list] : UPGRADE_LISTS)
        if (type == module) return this->*list;
    return NO_UPGRADES;
}

float VehicleInfo::GetBaseParameterValue(UnitParameter parameter) const {
    switch (parameter) {
        case UnitParameter::Armor: return baseArmor;
        case UnitParameter::Damage: return baseDamage;
        case UnitParameter::Speed: return baseSpeed;
        case UnitParameter::RoF: return baseROF;
        case UnitParameter::RocketDamage: return baseRocketDamage;
        case UnitParameter::IRCMRoF: return baseIRCMROF;
        case UnitParameter::Magazine: return float(baseMagazine);
        case UnitParameter::ReloadTime: return baseReloadTime;
        default: return 0;
    }
}
