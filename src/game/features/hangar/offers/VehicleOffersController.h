#pragma once
#include "engine/Engine.h"
#include "game/common/prices/Price.h"

/// The units that are on sale, or given away.
class VehicleOffersController {
public:
    static inline engine::Ref<VehicleOffersController> Instance;
    /// The discounted price of a unit; none if it is not on sale, or while the hangar has no offers.
    static std::optional<Novaru::Core::Prices::Common::Price> SalePriceOf(int unitId) {
        return Instance ? Instance->DiscountPrice(unitId) : std::nullopt;
    }

    virtual void OnRecieveFreeVehicleClick() = 0;
    virtual void ShowFreeVehicleDetails() {}

protected:
    virtual std::optional<Novaru::Core::Prices::Common::Price> DiscountPrice(int) const { return {}; }
    ~VehicleOffersController() = default;
};
