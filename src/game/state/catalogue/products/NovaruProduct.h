#pragma once
#include "game/common/data/JsonPrefs.h"
#include "game/common/prices/Price.h"
#include "game/state/catalogue/products/Store.h"

namespace Novaru::Core::Bank::Common {

/// How a store treats a purchase of the product.
NAMED_ENUM(StoreProductKind, std::int32_t, Consumable, NonConsumable, Subscription);

/// Something that the bank sells through a store: money, VIP time or a kit.
struct NovaruProduct {
    NAMED_ENUM_MEMBER(ProductType, std::int32_t, Silver, Gold, Vip, Kit, All)

    /// Throws for a price in a currency that does not exist.
    explicit NovaruProduct(const JsonPrefs& prefs);

    std::string ID;
    int IDInt;
    ProductType Type;
    std::string Title;
    std::string SpriteName;
    std::map<Enums::Store, std::string> Aliases;  // its id in each store
    StoreProductKind IAPProductType;
    int VIPSeconds;
    int TrialInSeconds;
    std::optional<Prices::Common::Price> Price, BonusPrice, FullPrice, TrialPrice;
    bool ShowBonusPrice;
    double CostForPlayer;
    bool IsActive;
    bool Animated;
    bool ForCash;
    std::string Currency;  // of CostForPlayer
};

/// The products by their ids, in the server's order.
using ProductCatalog = engine::OrderedMap<std::string, NovaruProduct>;

/// From the options' "DonateCatalog". Throws for a missing or duplicate id.
ProductCatalog ReadProductCatalog(const JsonPrefs& options);

}  // namespace Novaru::Core::Bank::Common
