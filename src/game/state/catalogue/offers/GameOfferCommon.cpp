/*
 * Builds an offer from one JSON entry and an id that the caller supplies separately.
 */
#include "game/state/catalogue/offers/GameOfferCommon.h"

#include "game/common/data/JsonPrefs.h"

namespace Novaru::Core::NovaruOffer::Commoon {

GameOfferCommon GameOfferCommon::FromDictionary(std::string id, const engine::Json& entry) {
    const JsonPrefs offer(entry);
    // Designated initializers must follow the order in which the struct declares its members, so
    // reorder both together.
    return {.Enabled = offer.ValueBool("enabled"),
            .Id = std::move(id),
            .Name = offer.ValueString("displayName"),
            .BundleId = offer.ValueString("bundleId"),
            .Url = offer.ValueString("url"),
            .Award = Prices::Common::Price::FromDictionary(offer.ValueObjectDict("price"))};
}

}  // namespace Novaru::Core::NovaruOffer::Commoon
