/*
 * Reads the sale's section into one list of offers for each kind of goods, along with the end of
 * the sale and its holiday flags.
 */
#include "game/state/config/sections/shops/DiscountOfferItemsGroup.h"

#include "game/state/config/OptionRecords.h"

namespace Novaru::Core::Engine {

bool DiscountOfferItemsGroup::TakePrefs(JsonPrefs& options) {
    if (const auto section = FindSection(options, ParsingKey())) {
        VipsOffersList = GetListOfTypeOrEmpty<DiscountVipOffer>(*section, "VIPOffers");
        BankOffersList = GetListOfTypeOrEmpty<DiscountBankOffer>(*section, "BankOffers");
        TankOffersList = GetListOfTypeOrEmpty<DiscountTankOffer>(*section, "TankOffers");
        DecalOffersList = GetListOfTypeOrEmpty<DiscountDecalOffer>(*section, "DecalOffers");
        PatternOffersList = GetListOfTypeOrEmpty<DiscountPatternOffer>(*section, "PatternOffers");
        CrewOffersList = GetListOfTypeOrEmpty<DiscountCrewOffer>(*section, "CrewOffers");
        DecorationOffersList = GetListOfTypeOrEmpty<DiscountDecorationOffer>(*section, "DecorationOffers");
        // An answer without "endTime" keeps the end known so far, whereas a missing "holiday" goes
        // back to "none".
        OffersEndTime = section->ValueLong("endTime", OffersEndTime);
        IsBlackFriday = section->ValueBool("isBlackFriday");
        IsNewYear = section->ValueBool("isNewYear");
        Holiday = section->ValueString("holiday", "none");
    }
    // Reached without a section too: the earlier offers then stay, and the group still counts as
    // set.
    SetIsSet(true);
    return true;
}

}  // namespace Novaru::Core::Engine
