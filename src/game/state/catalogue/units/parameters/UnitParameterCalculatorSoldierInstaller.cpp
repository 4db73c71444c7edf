/*
 * Binds the soldier calculator to the general UnitParameterCalculator type, so that users of the
 * base type need not know which calculator they get.
 */
#include "game/state/catalogue/units/parameters/UnitParameterCalculatorSoldier.h"

namespace Novaru::UPC {

/// Gives the run its one calculator.
class UnitParameterCalculatorSoldierInstaller : public engine::Installer {
protected:
    void InstallBindings(engine::Container& container) override {
        container.Bind<UnitParameterCalculatorSoldier, Core::UPC::UnitParameterCalculator>();
    }
};

}  // namespace Novaru::UPC

COMPONENT(Novaru::UPC::UnitParameterCalculatorSoldierInstaller);
