#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace platform {

/// A product as the store offers it to this player.
struct StoreProduct {
    bool availableToPurchase = true;
    /// Ready to be shown: "4,99 €".
    std::string localizedPriceString = {};
    double localizedPrice = 0;
    std::string isoCurrencyCode = {};
    std::string localizedTitle = {}, localizedDescription = {};
    /// Its id in the game's catalogue, and in the store.
    std::string id = {}, storeSpecificId = {};
    /// Only of a product that was bought. The receipt holds the purchase token: it is never logged.
    std::string receipt = {}, transactionID = {};
};

/// The store of this build, after its initialization.
class StoreController {
public:
    /// By its id in the game's catalogue; none if the store does not sell it. It may fail by throwing.
    virtual std::optional<StoreProduct> FindProduct(std::string_view id) const = 0;

protected:
    ~StoreController() = default;
};

}  // namespace platform
