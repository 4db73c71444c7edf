#include "game/state/catalogue/units/parameters/UnitParameterCalculatorSoldier.h"

#include "game/features/hangar/crews/CrewsVM.h"
#include "game/features/hangar/shops/Shop.h"
#include "game/state/catalogue/items/Decal.h"
#include "game/state/catalogue/items/Pattern.h"
#include "game/state/catalogue/items/ShopItemPool.h"
#include "game/state/catalogue/units/UserVehicle.h"

namespace Novaru::UPC {

using Core::Crews::CrewsVM;
using Core::UnitsData::Common::UnitParameter;
using Core::UPC::UnitParameterCalculator;

std::span<const UnitParameter> UnitParameterCalculatorSoldier::Parameters() const {
    using enum UnitParameter;
    static constexpr std::array PARAMETERS{Armor, Damage, RocketDamage, RoF, IRCMRoF, Speed, ReloadTime, Magazine};
    return PARAMETERS;
}

UnitParameterCalculator& UnitParameterCalculatorSoldier::NewCalculationByCurrentUnit(const CrewsVM* crews) {
    const VehicleInfo& info = Shop::CurrentVehicle->Info();
    const VehicleUpgrades& upgrades = Shop::CurrentVehicle->Upgrades();
    NewCalculation().FillBaseParameters(info);
    if (const CrewsVM::Item* crew = crews ? crews->CurrentItem() : nullptr)
        FillCrewGains(crew->Info.get(), crew->State.Level);
    return FillModuleGains(info, upgrades).FillPatternGains(upgrades.CamouflageId()).FillDecalGains(upgrades.DecalId());
}

std::shared_ptr<const Bodykit> UnitParameterCalculatorSoldier::GetPatternById(int id) const {
    return ShopItemPool<Pattern>::Find(id);
}

std::shared_ptr<const Bodykit> UnitParameterCalculatorSoldier::GetDecalById(int id) const {
    return ShopItemPool<Decal>::Find(id);
}

}  // namespace Novaru::UPC
