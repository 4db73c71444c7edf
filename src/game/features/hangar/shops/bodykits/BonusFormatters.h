#pragma once
#include "engine/Engine.h"
#include "game/state/catalogue/units/data/UnitParameter.h"

class Bodykit;
namespace Novaru::Core::Crews {
class ICrewSelection;
}
namespace Novaru::Core::UPC {
class UnitParameterCalculator;
}

/// Writes what a pattern or a decal adds to a unit, for an offer's frame.
class BodykitBonusFormatter {
public:
    BodykitBonusFormatter() { UpdateLocalizedParametersNames(); }
    virtual ~BodykitBonusFormatter() = default;

    /// Call it after the language has changed.
    void UpdateLocalizedParametersNames();
    /// Each line begins with a line break; empty if the item improves nothing.
    virtual std::string GetFormattedBonus(const Bodykit& item) const = 0;

protected:
    using UnitParameter = Novaru::Core::UnitsData::Common::UnitParameter;

    /// The parameters that get a line, in the lines' order.
    std::vector<std::pair<UnitParameter, std::string>> _localizedParametersNames;
};

/// Lists a pattern's own gains, in per cent.
class PatternBonusFormatter : public BodykitBonusFormatter {
public:
    std::string GetFormattedBonus(const Bodykit& pattern) const override;
};

/// Lists what a decal would improve on the current unit, compared with the installed one.
class DecalBonusFormatter : public BodykitBonusFormatter {
public:
    /// The crews may be null.
    DecalBonusFormatter(Novaru::Core::UPC::UnitParameterCalculator& parameterCalculator,
                        const Novaru::Core::Crews::ICrewSelection* crewsVM)
        : _parameterCalculator(parameterCalculator), _crewsVM(crewsVM) {}

    std::string GetFormattedBonus(const Bodykit& decal) const override;

private:
    Novaru::Core::UPC::UnitParameterCalculator& _parameterCalculator;
    const Novaru::Core::Crews::ICrewSelection* _crewsVM;
};
