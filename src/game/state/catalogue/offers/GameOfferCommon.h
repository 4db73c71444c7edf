#pragma once
#include "engine/data/Json.h"
#include "game/common/prices/Price.h"

namespace Novaru::Core::NovaruOffer::Commoon {

/// A reward for installing another of our games.
struct GameOfferCommon {
    /// Throws for an entry whose "price" names no currency.
    static GameOfferCommon FromDictionary(std::string id, const engine::Json& entry);

    bool Enabled = false;
    std::string Id;  // also the name of the game's icon
    std::string Name;
    std::string BundleId;
    std::string Url;  // of its store page
    Prices::Common::Price Award{0, Prices::Common::PriceCurrency::Gold};
};

}  // namespace Novaru::Core::NovaruOffer::Commoon
