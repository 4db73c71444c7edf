/*
 * Reads the part that all offers share; the numeric id is derived from the text one.
 */
#include "game/state/config/sections/shops/DiscountOffers.h"

#include "game/state/config/OptionRecords.h"

namespace Novaru::Core::Engine {

// The members are initialised in the order of their declaration, so id is ready when IdInt and
// IdString are made from it.
CommonOffer::CommonOffer(const JsonPrefs& offer)
    : id(offer.ValueString("id")),
      endTime(offer.ValueDouble("endTime", -1)),
      IdInt(ParseDigits<int>(id)),
      IdString(id) {}

}  // namespace Novaru::Core::Engine
