#pragma once
#include "game/features/hangar/shops/Shop.h"
#include "game/state/catalogue/units/UserVehicle.h"

class DeltaProgressBar;
class ProfileInfo;

/// The scales of the shops' bars: the most that each parameter can reach in a group of units.
class ParameterMaxima : public engine::Component {
public:
    using UnitParameter = UserVehicle::UnitParameter;
    using ParameterTable = UserVehicle::ParameterTable;

    static inline engine::Ref<ParameterMaxima> Instance;

    /// Loads a bar with its scale, the present value and the compared one. A hidden bar keeps what it has.
    static void FillParameterDelta(DeltaProgressBar* bar, float max, float prim, float sec, bool isInverse);

    /// Recomputes the maxima from the best item of the target type and the installed items of the other types.
    void RecalcMaxStats(Shop::ItemType calculateTypes, Shop::ItemType targetType);
    /// As of the last recalculation; 0 for a group without units.
    float Max(UnitParameter parameter, int group) const;
    /// Fills the menu's bars, on the scales of the current unit's group.
    void CompareOnBars(const ParameterTable& current, const ParameterTable& candidate) const;

protected:
    void OnWake() override { Instance = this; }

private:
    using Units = std::vector<std::shared_ptr<VehicleInfo>>;

    ParameterTable BestBase(const Units& units) const;
    ParameterTable BestUpgraded(const Units& units);
    template <class TBodykit>
    ParameterTable BodykitGains(bool isTarget, int (VehicleUpgrades::*installed)() const) const;

    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<UserVehicle::Factory> _userVehicleFactory;
    engine::Inject<Novaru::Core::UPC::UnitParameterCalculator> _calculator;
    std::map<std::pair<UnitParameter, int>, float> _maxima;
};
