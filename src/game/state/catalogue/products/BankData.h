#pragma once
#include "game/state/catalogue/products/NovaruProduct.h"

/// One lot of gold or silver.
class BankItemPrice {
public:
    using Price = Novaru::Core::Prices::Common::Price;
    using PriceCurrency = Novaru::Core::Prices::Common::PriceCurrency;

    /// An empty sprite name selects the currency's smallest picture.
    BankItemPrice(PriceCurrency currency, std::string novaruId, int fullPrice, int bonusPartOfPrice,
                  std::string spriteName);

    /// The amount that the lot gives, with its bonus.
    Price FullPrice() const { return {_fullPrice, currency}; }
    int FullPriceValue() const { return _fullPrice; }
    int ExtraFreeValue() const { return _extraFreePrice; }
    const std::string& SpriteName() const { return _spriteName; }

    PriceCurrency currency;
    std::string novaruId;
    /// The object that shows the lot in the bank's frame; none outside the hangar.
    engine::Ref<engine::SceneObject> bankLot;

private:
    std::string _spriteName;
    int _fullPrice, _extraFreePrice;
};

/// The bank's price list.
class BankData : public engine::Service {
public:
    using Item = std::shared_ptr<BankItemPrice>;

    /// Takes the products. Later calls change the lots, but add none, since the store learns its products at the start.
    void Init(const Novaru::Core::Bank::Common::ProductCatalog& products);
    /// Null if no lot has this product id.
    Item Find(std::string_view productId) const;

    /// By product id, in the catalogue's order, with those that are no longer sold.
    engine::OrderedMap<std::string, Item> prices;
    /// The smallest amount first.
    std::map<BankItemPrice::PriceCurrency, std::vector<Item>> pricesSortedByCurrency;

private:
    void Take(const Novaru::Core::Bank::Common::NovaruProduct& product);

    bool _isInited = false;
};
