/*
 * Supplies what the general calculator leaves open for soldiers: which parameters count, where the
 * inputs come from, and which shop pools resolve pattern and decal ids.
 * NewCalculationByCurrentUnit resets the inputs first and then fills them one after the other,
 * leaving the result ready for Calculate.
 */
#include "game/state/catalogue/units/parameters/UnitParameterCalculatorSoldier.h"

#include "game/state/catalogue/crews/ICrewSelection.h"
#include "game/state/catalogue/items/Decal.h"
#include "game/state/catalogue/items/IShopSelection.h"
#include "game/state/catalogue/items/Pattern.h"
#include "game/state/catalogue/items/ShopItemPool.h"
#include "game/state/catalogue/units/UserVehicle.h"

namespace Novaru::UPC {

using Core::Crews::ICrewSelection;
using Core::UnitsData::Common::UnitParameter;
using Core::UPC::UnitParameterCalculator;

std::span<const UnitParameter> UnitParameterCalculatorSoldier::Parameters() const {
    using enum UnitParameter;
    static constexpr std::array PARAMETERS{Armor, Damage, RocketDamage, RoF, IRCMRoF, Speed, ReloadTime, Magazine};
    return PARAMETERS;
}

UnitParameterCalculator& UnitParameterCalculatorSoldier::NewCalculationByCurrentUnit(const ICrewSelection* crews) {
    // A current vehicle must be set before this call, because it is dereferenced at once.
    const VehicleInfo& info = IShopSelection::CurrentVehicle->Info();
    const VehicleUpgrades& upgrades = IShopSelection::CurrentVehicle->Upgrades();
    NewCalculation().FillBaseParameters(info);
    // Without a selection or a current crew this step is skipped, and the crew gain stays at the
    // neutral value that NewCalculation left.
    if (const ICrewSelection::Item* crew = crews ? crews->CurrentItem() : nullptr)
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
