/*
 * Answers questions about crews by joining the player's record, the catalogue's entry and the unit
 * installed in the profile. The level queries build on one another: the delivery's remaining time
 * decides the actual level, and the catalogue's highest level decides whether another one follows.
 * Ownership runs from the entry through its key to the profile's table, where an expired record
 * does not count. The parameter functions apply a crew's gains as factors to a unit's table.
 */
#include "game/state/catalogue/crews/CrewsExtensions.h"

#include "game/common/localization/Clock.h"
#include "game/common/prices/CrewPrices.h"
#include "game/state/catalogue/items/Decal.h"
#include "game/state/catalogue/items/Pattern.h"
#include "game/state/catalogue/items/ShopItemPool.h"
#include "game/state/config/GameData.h"
#include "game/state/config/sections/shops/CrewsGroup.h"
#include "game/state/profile/IProfileCrews.h"
#include "game/state/profile/ProfileInfo.h"

namespace Novaru::Core::Crews::CrewsExtensions {

using Prices::Common::Price;

namespace {

int InstalledUnitId() { return ProfileInfo::Instance->CurrentVehicle(); }

/// Read from the options, because crews are priced before the hangar has built its pool of units.
int InstalledUnitGroup() { return CrewPrices::GroupOfUnit(GameData::Instance->vehiclesDataStorage, InstalledUnitId()); }

// Gives 0 when the catalogue has no entry, also while crews are switched off; a crew at level 1
// then counts as fully upgraded and its next level is 0.
int MaxLevel(const CrewUpgrades& upgrades) {
    const auto info = FindInfo(upgrades.CrewId);
    return info ? info->CurrentCrewUpgradesMaxLevel() : 0;
}

}  // namespace

std::shared_ptr<const CrewInfo> FindInfo(int crewId) {
    const Engine::CrewsGroup* crews = IProfileCrews::IsActive() ? IProfileCrews::Current->Data() : nullptr;
    return crews ? (*crews)[crewId] : nullptr;
}

// ---- an owned crew

int GetActualLevel(const CrewUpgrades& upgrades) {
    // The first test is needed because a LevelUpTime of 0 means that nothing is on its way, yet 0
    // minus the current time is negative and would look like a finished delivery. With Level 2,
    // AwaitedLevel 3 and LevelUpTime 1000, the result is 2 at time 999 and 3 from time 1000 on.
    const bool isReached = upgrades.LevelUpTime.seconds > 0 && GetSecondsDeliveryTimeNextLevel(upgrades) <= 0;
    return isReached ? upgrades.AwaitedLevel : upgrades.Level;
}

int GetNextActualLevel(const CrewUpgrades& upgrades) {
    // With a highest level of 5, an actual level of 4 gives 5, and 5 stays 5.
    return IsCrewUpgradedMaximally(upgrades) ? MaxLevel(upgrades) : GetActualLevel(upgrades) + 1;
}

bool IsCrewUpgradedMaximally(const CrewUpgrades& upgrades) { return GetActualLevel(upgrades) >= MaxLevel(upgrades); }

double GetSecondsDeliveryTimeNextLevel(const CrewUpgrades& upgrades) {
    return upgrades.LevelUpTime - GameData::CurrentTimeStamp();
}

double GetSecondsServiceTime(const CrewUpgrades& upgrades) { return upgrades.DeathTime - GameData::CurrentTimeStamp(); }

bool IsServiceTimeOver(const CrewUpgrades& upgrades) {
    // A crew that serves for ever has a DeathTime of 0, so its remaining time is negative; without
    // the first test it would count as expired.
    return upgrades.IsTemporary() && GetSecondsServiceTime(upgrades) <= 0;
}

// ---- a crew of the catalogue

float GetSecondsServiceTime(const CrewInfo& crewInfo) { return crewInfo.LifetimeHours * Clock::HOUR_SECONDS; }

CrewKey GetCrewKey(const CrewInfo* crewInfo) {
    if (!crewInfo) return CrewKey::Empty();
    // The key follows the installed unit, so the same entry leads to another record after a change
    // of unit, unless the crew serves all units.
    return {crewInfo->IsForAllUnits ? CrewKey::EMPTY_ID : InstalledUnitId(), crewInfo->Id()};
}

bool IsForInstalledUnit(const CrewInfo& crewInfo) {
    // A missing or empty list of targets means no restriction, not that the crew fits no unit.
    if (crewInfo.IsForAllUnits || !crewInfo.TargetIds || crewInfo.TargetIds->empty()) return true;
    return std::ranges::count(*crewInfo.TargetIds, InstalledUnitId()) > 0;
}

bool IsPurchased(const CrewInfo& crewInfo) {
    const CrewUpgradesTable& owned = ProfileInfo::Instance->CrewUpgrades;
    const auto record = owned.find(GetCrewKey(&crewInfo));
    // An expired crew can still have its record in the table, so finding one is not enough.
    return record != owned.end() && !IsServiceTimeOver(record->second);
}

std::optional<Price> GetActualPrice(const CrewInfo& crewInfo) { return crewInfo.GetActualPrice(InstalledUnitGroup()); }

std::optional<Price> GetActualDiscountPrice(const CrewInfo& crewInfo) {
    return crewInfo.GetActualDiscountPrice(InstalledUnitGroup());
}

std::vector<std::shared_ptr<CrewInfo>> GetOffers(const Engine::CrewsGroup& crewsGroup) {
    std::vector<std::shared_ptr<CrewInfo>> offers = crewsGroup.GetInfos();
    // Erases from the local vector only, so the group keeps its full list; the crews themselves
    // are shared with it.
    std::erase_if(offers, [](const auto& crew) {
        return !crew->HasActiveDiscount() || crew->IsHidden() || crew->IsComingSoon() || crew->IsSpecial();
    });
    return offers;
}

// ---- parameters

void ApplyCrew(UserVehicle::ParameterTable& table, const CrewInfo& crewInfo, int level) {
    // A gain is a factor: 1.2 turns 100 into 120. A gain of 0 or less is skipped, since
    // multiplying by it would wipe out or negate the parameter, and a parameter that the table
    // lacks is not added.
    for (const auto& [parameter, gain] : crewInfo.FinalGains(level))
        if (gain > 0 && table.contains(parameter)) table[parameter] *= gain;
}

UserVehicle::ParameterTable GetVehParametersWithCrew(const CrewInfo& crewInfo, const UserVehicle& vehicle,
                                                     int levelCrewUpgrades, UserVehicle::Ignored ignored) {
    // Leaves out modules, camouflage and decal at first, so that the crew's factors work on the
    // values without them. The effects that the caller does not ignore are put back below;
    // starting with them included would count them twice.
    auto table = vehicle.GetRealParameters({.camouflage = true, .decal = true, .modules = true});
    ApplyCrew(table, crewInfo, levelCrewUpgrades);
    const VehicleUpgrades& upgrades = vehicle.Upgrades();
    if (!ignored.modules) vehicle.ApplyModules(table);
    if (!ignored.camouflage)
        vehicle.ApplyBodykitEffect(table, ShopItemPool<Pattern>::Find(upgrades.CamouflageId()).get());
    if (!ignored.decal) vehicle.ApplyBodykitEffect(table, ShopItemPool<Decal>::Find(upgrades.DecalId()).get());
    return table;
}

}  // namespace Novaru::Core::Crews::CrewsExtensions
