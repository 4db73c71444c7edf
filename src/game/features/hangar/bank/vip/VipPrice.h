/*
 * Describes VIP time for sale in two forms, catalogue products and offers with a price read from
 * JSON, and turns their seconds into whole days.
 */
#pragma once
#include "game/state/catalogue/products/NovaruProduct.h"

/// A product that sells VIP time.
class VipPrice {
public:
    using Product = Novaru::Core::Bank::Common::NovaruProduct;
    static constexpr int SECONDS_IN_DAYS = 86400;

    explicit VipPrice(const Product& product)
        : _novaruProduct(product),
          _vipDurationDays(product.VIPSeconds / SECONDS_IN_DAYS),
          _spriteName(product.SpriteName) {}

    const Product& NovaruProduct() const { return _novaruProduct; }
    int VipDurationDays() const { return _vipDurationDays; }
    const std::string& SpriteName() const { return _spriteName; }
    const std::string& IapId() const { return _novaruProduct.ID; }

    // The days are taken as given and not derived from the product's seconds, so the caller must
    // keep the two consistent.
    void RewriteItem(const Product& product, int days, std::string spriteName) {
        _novaruProduct = product;
        _vipDurationDays = days;
        _spriteName = std::move(spriteName);
    }

private:
    // A copy, so later changes to the catalogue's entry arrive only through RewriteItem.
    Product _novaruProduct;
    int _vipDurationDays;
    std::string _spriteName;
};

/// VIP time for gold or silver.
struct VipOffer {
    /// None if the dictionary has no price.
    static std::optional<VipOffer> ParseOffers(const engine::Json& dictionary) {
        const JsonPrefs prefs(dictionary);
        const auto price = prefs.ValuePrice("price");
        if (!price) return {};
        return VipOffer{prefs.ValueInt("id"), *price, prefs.ValueInt("duration")};
    }

    int DurationInDays() const { return DurationInSeconds / VipPrice::SECONDS_IN_DAYS; }

    int Id = 0;
    Novaru::Core::Prices::Common::Price Price;
    int DurationInSeconds = 0;
};
