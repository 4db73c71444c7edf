/*
 * Holds the sale as typed offers and maps each option key to the member that it fills. The offers
 * are split by kind of goods, and each one carries its own id and end beside the end of the whole
 * sale.
 */
#pragma once
#include "game/state/config/TableSection.h"
#include "game/state/config/sections/shops/DiscountOffers.h"

namespace Novaru::Core::Engine {

/// The running sale.
class DiscountOfferItemsGroup : public TableSection<DiscountOfferItemsGroup> {
public:
    DiscountOfferItemsGroup() : TableSection("DiscountOfferItems") {}

    std::int64_t OffersEndTime = 0;  // of the whole sale, on the corrected server clock
    bool IsBlackFriday = false;
    bool IsNewYear = false;
    // Reads "none" once a section without a holiday has been taken.
    std::string Holiday;
    std::vector<DiscountVipOffer> VipsOffersList;
    std::vector<DiscountBankOffer> BankOffersList;
    std::vector<DiscountTankOffer> TankOffersList;
    std::vector<DiscountDecalOffer> DecalOffersList;
    std::vector<DiscountPatternOffer> PatternOffersList;
    // CrewsGroup reads the same "CrewOffers" entries from the options itself to put the discounts
    // on its crews, so a change to their form concerns both.
    std::vector<DiscountCrewOffer> CrewOffersList;
    std::vector<DiscountDecorationOffer> DecorationOffersList;

    // A tuple, since the type of each entry depends on the type of its member. "endTime" is the
    // KeptOption because its earlier value is to outlast an answer that lacks it.
    static auto Table() {
        return std::tuple{Option{"VIPOffers", &DiscountOfferItemsGroup::VipsOffersList},
                          Option{"BankOffers", &DiscountOfferItemsGroup::BankOffersList},
                          Option{"TankOffers", &DiscountOfferItemsGroup::TankOffersList},
                          Option{"DecalOffers", &DiscountOfferItemsGroup::DecalOffersList},
                          Option{"PatternOffers", &DiscountOfferItemsGroup::PatternOffersList},
                          Option{"CrewOffers", &DiscountOfferItemsGroup::CrewOffersList},
                          Option{"DecorationOffers", &DiscountOfferItemsGroup::DecorationOffersList},
                          KeptOption{"endTime", &DiscountOfferItemsGroup::OffersEndTime},
                          Option{"isBlackFriday", &DiscountOfferItemsGroup::IsBlackFriday},
                          Option{"isNewYear", &DiscountOfferItemsGroup::IsNewYear},
                          Option{"holiday", &DiscountOfferItemsGroup::Holiday, "none"}};
    }

private:
    // Having no sale is a normal state, so a missing section still marks the group as set and
    // succeeds.
    bool OnMissing() override {
        SetIsSet(true);
        return true;
    }
};

}  // namespace Novaru::Core::Engine
