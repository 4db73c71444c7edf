#pragma once
#include "game/state/config/GameDataItem.h"
#include "game/state/config/sections/shops/DiscountOffers.h"

namespace Novaru::Core::Engine {

/// The running sale.
class DiscountOfferItemsGroup : public GameDataItemOf<DiscountOfferItemsGroup> {
public:
    DiscountOfferItemsGroup() : GameDataItemOf("DiscountOfferItems") {}
    bool TakePrefs(JsonPrefs& options) override;

    std::int64_t OffersEndTime = 0;  // of the whole sale, on the corrected server clock
    bool IsBlackFriday = false;
    bool IsNewYear = false;
    std::string Holiday;
    std::vector<DiscountVipOffer> VipsOffersList;
    std::vector<DiscountBankOffer> BankOffersList;
    std::vector<DiscountTankOffer> TankOffersList;
    std::vector<DiscountDecalOffer> DecalOffersList;
    std::vector<DiscountPatternOffer> PatternOffersList;
    std::vector<DiscountCrewOffer> CrewOffersList;
    std::vector<DiscountDecorationOffer> DecorationOffersList;
};

}  // namespace Novaru::Core::Engine
