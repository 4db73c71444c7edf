#pragma once
#include "game/features/hangar/offers/frames/PatternOffer.h"

namespace Novaru::SubCore::SpecialOffers {

/// A discount on a weapon. Its frame lists what the weapon would improve on the current unit.
class DecalOffer : public PatternOffer {
protected:
    BodyKitShop* ItsShop() const override;
    void SubscribeToShop() override;
    void SetShopItem() override;
    void SetSprite() override;

private:
    engine::Inject<Core::UPC::UnitParameterCalculator> _parameterCalculator;
};

}  // namespace Novaru::SubCore::SpecialOffers
