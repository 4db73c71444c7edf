#pragma once
#include "engine/Engine.h"
#include "game/common/data/IDictTransformable.h"
#include "game/state/catalogue/units/data/ModuleType.h"
#include "game/state/catalogue/units/data/UnitParameter.h"

/// The hangar's catalogue of modules: what each raises and costs, how long deliveries take and what speeding one up
/// costs.
class TankModuleInfos : public engine::Component, public HelpTools::IDictTransformable {
public:
    /// Which parameters one module raises, and what its levels cost.
    struct Module {
        /// Throws unless the type and both parameters are named, in their exact letter case.
        static Module FromDictionary(const engine::Json& record);
        engine::Json ToDictionary() const;
        /// In silver; the first upgrade is level 1. None for a level that is not for sale.
        std::optional<int> GetPrice(int level) const;

        Novaru::Core::UnitsData::Common::ModuleType type{};
        Novaru::Core::UnitsData::Common::UnitParameter primaryParameter{};
        Novaru::Core::UnitsData::Common::UnitParameter secondaryParameter{};
        float priceRatio = 0;
        std::vector<float> prices;
    };

    static inline engine::Ref<TankModuleInfos> Instance;
    /// The gold that finishes a delivery at once. None while the catalogue has no band with a price.
    static std::optional<int> GetQuickDeliveryPrice(float minutesLeft);

    engine::Json ToDictionary() const override;
    /// Also hands the modules to TankModules.
    void LoadFromDictionary(const engine::Json& record) override;

    /// The delivery time, in minutes, of the level after this one. Beyond the bands, that of the last one.
    float DeliveryMinutes(int currentLevel) const;

    std::vector<float> speedupPrices;  // in gold, for a whole delivery of each band
    std::vector<float> inventionTime;  // the bands' upper bounds, in minutes
    Module cannon;
    Module reloader;
    Module armor;
    Module engine;
    Module tracks;

protected:
    void OnWake() override { Instance = this; }
};
