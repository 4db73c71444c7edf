#include "game/features/hangar/shops/units/UnitParameterPanel.h"

#include "game/features/hangar/menu/MenuController.h"
#include "game/features/hangar/shops/ParameterMaxima.h"
#include "game/features/hangar/shops/pools/BodykitPool.h"
#include "game/features/hangar/shops/pools/VehiclePool.h"
#include "game/ui/indicators/DeltaProgressBar.h"

using Novaru::Core::UnitsData::Common::UnitParameter;

namespace {

constexpr std::ptrdiff_t VEHICLES_COUNT_FOR_COMPARSION = 4;

bool Fail(std::string_view reason) {
    engine::LogError("[VehicleShop] FillParameters: {}", reason);
    return false;
}

/// The best base value of a unit and of those that follow it in the catalogue.
float BestFrom(const VehicleInfo& unit, UnitParameter parameter) {
    const VehiclePool::ItemList& catalogue = VehiclePool::Known();
    const auto first = std::ranges::find(catalogue, unit.id, &VehicleInfo::id);
    float best = 0;
    for (const auto& each :
         std::ranges::subrange(first, catalogue.end()) | std::views::take(VEHICLES_COUNT_FOR_COMPARSION))
        best = std::max(best, each->GetBaseParameterValue(parameter));
    return best;
}

float BestWeaponMagazine() {
    const DecalPool::ItemList& weapons = DecalPool::Known();
    return weapons.empty() ? 0 : std::ranges::max(weapons, {}, &Decal::magazineGain)->magazineGain;
}

/// The rounds that the unit's own weapon adds to its magazine. A unit that is not bought yet comes with the standard
/// one.
float WeaponMagazine(const UserVehicle& unit) {
    const std::shared_ptr<Decal> weapon = DecalPool::Find(unit.Upgrades().DecalId());
    return weapon ? weapon->magazineGain : 0;
}

void FillBars(const UserVehicle& installedUnit, const UserVehicle& viewedUnit) {
    const VehicleInfo &installed = installedUnit.Info(), &viewed = viewedUnit.Info();
    const auto fill = [&](const engine::Ref<DeltaProgressBar>& bar, UnitParameter parameter, float max,
                          float installedGain = 0, float viewedGain = 0) {
        ParameterMaxima::FillParameterDelta(bar.Get(), max, installed.GetBaseParameterValue(parameter) + installedGain,
                                            viewed.GetBaseParameterValue(parameter) + viewedGain,
                                            parameter == UnitParameter::ReloadTime);
    };
    const auto bestNearby = [&](UnitParameter parameter) {
        return std::max(BestFrom(installed, parameter), BestFrom(viewed, parameter));
    };
    const auto bestOfGroup = [&](UnitParameter parameter) {
        return ParameterMaxima::Instance->Max(parameter, viewed.vehicleGroup);
    };
    using enum UnitParameter;
    const MenuController& menu = *MenuController::Instance;
    fill(menu.armorBar, Armor, bestNearby(Armor));
    fill(menu.attackBar, Damage, bestNearby(Damage));
    fill(menu.rocketAttackBar, RocketDamage, bestOfGroup(RocketDamage));
    fill(menu.speedBar, Speed, bestNearby(Speed));
    fill(menu.rofBar, RoF, bestNearby(RoF));
    fill(menu.ircmRofBar, IRCMRoF, bestOfGroup(IRCMRoF));
    fill(menu.reloadSpeedBar, ReloadTime, bestOfGroup(ReloadTime));
    fill(menu.magazineBar, Magazine, BestWeaponMagazine() + float(viewed.baseMagazine), WeaponMagazine(installedUnit),
         WeaponMagazine(viewedUnit));
}

}  // namespace

bool UnitParameterPanel::FillParameters() {
    if (!Shop::VehicleInView) return Fail("Shop.VehicleInView is null!");
    if (!Shop::CurrentVehicle) return Fail("Shop.CurrentVehicle is null!");
    if (!MenuController::Instance) return Fail("MenuController.Instance is null!");
    const int weaponId = Shop::CurrentVehicle->Upgrades().DecalId();
    if (!DecalPool::Find(weaponId)) return Fail(fmt::format("Current weapon (ID={0}) not found!", weaponId));

    FillBars(*Shop::CurrentVehicle, *Shop::VehicleInView);
    MenuController::ShowVehiclePrice();
    return true;
}
