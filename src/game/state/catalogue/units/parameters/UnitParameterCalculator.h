#pragma once
#include <span>

#include "engine/Engine.h"
#include "game/state/catalogue/units/data/ModuleType.h"
#include "game/state/catalogue/units/data/UnitParameter.h"

class Bodykit;
class VehicleInfo;
class VehicleUpgrades;
namespace Novaru::Core::Crews {
class CrewInfo;
class ICrewSelection;
}  // namespace Novaru::Core::Crews

namespace Novaru::Core::UPC {

/// Computes a unit's parameters: base × crew + module + base × pattern + base × decal.
/// Inputs are kept until the next NewCalculation, so a shop previews a change by filling just one of them again.
class UnitParameterCalculator : public engine::Service {
public:
    using ModuleType = UnitsData::Common::ModuleType;
    using ParameterTable = UnitsData::Common::ParameterTable;
    using UnitParameter = UnitsData::Common::UnitParameter;

    static inline engine::Ref<UnitParameterCalculator> Instance;

    /// The parameters that this calculator computes.
    virtual std::span<const UnitParameter> Parameters() const;

    /// Forgets all gains.
    UnitParameterCalculator& NewCalculation();
    /// Fills every input from the shops' current unit and the selected crew.
    virtual UnitParameterCalculator& NewCalculationByCurrentUnit(const Crews::ICrewSelection* crews) = 0;

    UnitParameterCalculator& FillBaseParameters(const VehicleInfo& info);
    /// Without a crew or a level, nothing is multiplied.
    UnitParameterCalculator& FillCrewGains(const Crews::CrewInfo* crew, std::optional<int> level);
    UnitParameterCalculator& FillModuleGains(const VehicleInfo& info, const VehicleUpgrades& upgrades);
    /// Sets a module's gains, by default at the record's level. Of two modules that raise one parameter, the last
    /// counts.
    UnitParameterCalculator& FillModuleGain(const VehicleInfo& info, const VehicleUpgrades& upgrades, ModuleType type,
                                            std::optional<int> level = {});
    /// An id that no pattern has gains nothing.
    UnitParameterCalculator& FillPatternGains(int patternId);
    /// Fills in a decal's gains; its gain for the magazine is a number of rounds.
    UnitParameterCalculator& FillDecalGains(int decalId);

    ParameterTable Calculate() const;
    UnitParameterCalculator& Calculate(ParameterTable& result);

protected:
    void Initialize() override;
    void Dispose() override { Instance = nullptr; }
    virtual std::shared_ptr<const Bodykit> GetPatternById(int id) const = 0;
    virtual std::shared_ptr<const Bodykit> GetDecalById(int id) const = 0;

private:
    /// The inputs of the formula for one parameter.
    struct Inputs {
        float base = 0;
        float crewGain = 1;
        float moduleGain = 0;
        float patternGain = 0;
        float decalGain = 0;
    };
    auto& InputsOf(this auto& self, UnitParameter parameter) { return self._inputs.at(std::to_underlying(parameter)); }
    UnitParameterCalculator& FillBodykitGains(float Inputs::* gain, const Bodykit* bodykit);

    std::array<Inputs, engine::ValuesOf<UnitParameter>().size()> _inputs;
};

}  // namespace Novaru::Core::UPC
