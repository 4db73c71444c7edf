#pragma once
#include "game/state/catalogue/units/parameters/UnitParameterCalculator.h"

namespace Novaru::UPC {

/// The calculator for soldiers, who also have a magazine to reload, and whose gear lies in the hangar's shops.
class UnitParameterCalculatorSoldier : public Core::UPC::UnitParameterCalculator {
public:
    std::span<const UnitParameter> Parameters() const override;
    UnitParameterCalculator& NewCalculationByCurrentUnit(const Core::Crews::ICrewSelection* crews) override;

protected:
    std::shared_ptr<const Bodykit> GetPatternById(int id) const override;
    std::shared_ptr<const Bodykit> GetDecalById(int id) const override;
};

}  // namespace Novaru::UPC
