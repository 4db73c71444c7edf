#include "game/features/hangar/shops/ParameterMaxima.h"

#include "game/features/hangar/crews/CrewsVM.h"
#include "game/features/hangar/menu/MenuController.h"
#include "game/features/hangar/shops/pools/BodykitPool.h"
#include "game/features/hangar/shops/units/VehicleShop.h"
#include "game/state/catalogue/units/HangarVehicle.h"
#include "game/state/catalogue/units/parameters/UnitParameterCalculator.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/indicators/DeltaProgressBar.h"

COMPONENT(ParameterMaxima);

namespace {
/// The shares by which the current crew raises the parameters at its highest level.
UserVehicle::ParameterTable CrewGains() {
    using Novaru::Core::Crews::Views::CrewsVM;
    UserVehicle::ParameterTable shares;
    const CrewsVM::Item* crew = CrewsVM::Instance ? CrewsVM::Instance->CurrentItem() : nullptr;
    if (!crew) return shares;
    for (const auto& [parameter, gain] : crew->Info->FinalGains(crew->Info->CurrentCrewUpgradesMaxLevel()))
        if (gain > 0) shares[parameter] = gain - 1;
    return shares;
}

float ValueOf(const UserVehicle::ParameterTable& table, UserVehicle::UnitParameter parameter) {
    return table.contains(parameter) ? table.at(parameter) : 0;
}
}  // namespace

void ParameterMaxima::FillParameterDelta(DeltaProgressBar* bar, float max, float prim, float sec, bool isInverse) {
    if (!bar || !bar->Owner().IsActive()) return;
    bar->MaxValue = max;
    bar->PrimaryValue = prim;
    bar->SecondaryValue = sec;
    bar->IsInverse = isInverse;
    bar->Calculate();
}

float ParameterMaxima::Max(UnitParameter parameter, int group) const {
    const auto found = _maxima.find({parameter, group});
    return found == _maxima.end() ? 0 : found->second;
}

void ParameterMaxima::CompareOnBars(const ParameterTable& current, const ParameterTable& candidate) const {
    using enum UnitParameter;
    const MenuController& menu = *MenuController::Instance;
    const std::pair<engine::Ref<DeltaProgressBar>, UnitParameter> bars[] = {{menu.armorBar, Armor},
                                                                            {menu.attackBar, Damage},
                                                                            {menu.rocketAttackBar, RocketDamage},
                                                                            {menu.speedBar, Speed},
                                                                            {menu.rofBar, RoF},
                                                                            {menu.ircmRofBar, IRCMRoF},
                                                                            {menu.reloadSpeedBar, ReloadTime},
                                                                            {menu.magazineBar, Magazine}};
    const int group = Shop::CurrentVehicle->Info().vehicleGroup;
    for (const auto& [bar, parameter] : bars)
        FillParameterDelta(bar.Get(), Max(parameter, group), ValueOf(current, parameter), ValueOf(candidate, parameter),
                           parameter == ReloadTime);
}

/// The gains of the best item for each parameter, or else those of the item that the installed unit wears.
template <class TBodykit>
auto ParameterMaxima::BodykitGains(bool isTarget, int (VehicleUpgrades::*installed)() const) const -> ParameterTable {
    typename BodykitPool<TBodykit>::ItemList items;
    if (isTarget) items = BodykitPool<TBodykit>::Current()->GetActualItems();
    else if (const auto* upgrades = _profileInfo->vehicleUpgrades.Find(_profileInfo->CurrentVehicle()))
        if (auto worn = ShopItemPool<TBodykit>::Find(std::invoke(installed, **upgrades))) items.push_back(worn);

    ParameterTable gains;
    if (items.empty()) return gains;
    for (UnitParameter parameter : _calculator->Parameters())
        gains[parameter] = std::ranges::max(
            items | std::views::transform([&](const auto& item) { return item->GetParameterValue(parameter); }));
    return gains;
}

void ParameterMaxima::RecalcMaxStats(Shop::ItemType calculateTypes, Shop::ItemType targetType) {
    using Type = Shop::ItemType;
    const auto counts = [&](Type type) { return (calculateTypes | type) == calculateTypes; };
    ParameterTable pattern, decal;
    if (counts(Type::Pattern))
        pattern = BodykitGains<Pattern>(targetType == Type::Pattern, &VehicleUpgrades::CamouflageId);
    if (counts(Type::Decal)) decal = BodykitGains<Decal>(targetType == Type::Decal, &VehicleUpgrades::DecalId);
    ParameterTable crew = counts(Type::Crew) ? CrewGains() : ParameterTable();

    std::map<int, Units> groups;
    for (const auto& [id, cell] : VehicleShop::Selectors()) {
        const std::shared_ptr<VehicleInfo>& unit = cell->UserVehicle()->HangarVehicle->Info();
        groups[unit->vehicleGroup].push_back(unit);
    }

    _maxima.clear();
    for (const auto& [group, units] : groups) {
        ParameterTable base = counts(Type::Vehicle) ? BestBase(units) : ParameterTable();
        ParameterTable upgraded = counts(Type::Module) ? BestUpgraded(units) : ParameterTable();
        for (UnitParameter parameter : _calculator->Parameters()) {
            const float decalScale = parameter == UnitParameter::Magazine ? 1 : base[parameter];
            _maxima[{parameter, group}] = base[parameter] * (1 + pattern[parameter] + crew[parameter]) +
                                          upgraded[parameter] + decal[parameter] * decalScale;
        }
    }
}

auto ParameterMaxima::BestBase(const Units& units) const -> ParameterTable {
    ParameterTable best;
    for (const auto& unit : units)
        for (UnitParameter parameter : _calculator->Parameters())
            best[parameter] = std::max(best[parameter], unit->GetBaseParameterValue(parameter));
    return best;
}

/// The whole parameters, base included, with every module at its highest level.
auto ParameterMaxima::BestUpgraded(const Units& units) -> ParameterTable {
    ParameterTable best;
    for (const auto& unit : units) {
        const engine::Owned<UserVehicle> upgraded = _userVehicleFactory->Create(unit);
        upgraded->SetUp(std::make_shared<VehicleUpgrades>(VehicleUpgrades::GetFullModuleUpgrades(*unit)));
        for (UnitParameter parameter : _calculator->Parameters())
            best[parameter] = std::max(best[parameter], upgraded->GetParameterValue(parameter));
    }
    return best;
}
