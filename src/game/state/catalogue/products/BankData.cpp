/*
 * Keeps the bank's gold and silver lots in step with the product catalogue. Init rebuilds the rows
 * for each currency, and Take updates or creates the lot behind each product. Lots persist in
 * prices between calls, while the rows hold only those that the last catalogue taken still
 * contains.
 */
#include "game/state/catalogue/products/BankData.h"

using Novaru::Core::Prices::Common::Price;
using Novaru::Core::Prices::Common::PriceCurrency;
using ProductType = Novaru::Core::Bank::Common::NovaruProduct::ProductType;

BankItemPrice::BankItemPrice(PriceCurrency currency, std::string novaruId, int fullPrice, int bonusPartOfPrice,
                             std::string spriteName)
    : currency(currency),
      novaruId(std::move(novaruId)),
      _spriteName(std::move(spriteName)),
      _fullPrice(fullPrice),
      _extraFreePrice(bonusPartOfPrice) {
    // If the price's sprite were named "gold", the lot would get "gold_0".
    if (_spriteName.empty()) _spriteName = fmt::format("{0}_{1}", FullPrice().SpriteName(), 0);
}

void BankData::Init(const Novaru::Core::Bank::Common::ProductCatalog& products) {
    // An empty catalogue after the first call leaves the present lots and rows untouched.
    if (products.empty() && _isInited) return;
    pricesSortedByCurrency = {{PriceCurrency::Gold, {}}, {PriceCurrency::Silver, {}}};
    for (const auto& [key, product] : products)
        if (product.Type == ProductType::Gold || product.Type == ProductType::Silver) Take(product);
    // The sort is stable, so lots of equal amount keep the catalogue's order.
    for (auto& [currency, items] : pricesSortedByCurrency)
        std::ranges::stable_sort(items, {}, &BankItemPrice::FullPriceValue);
    // Set after the loop, because Take ignores unknown products once this is true.
    _isInited = true;
}

void BankData::Take(const Novaru::Core::Bank::Common::NovaruProduct& product) {
    const auto currency = product.Type == ProductType::Gold ? PriceCurrency::Gold : PriceCurrency::Silver;
    BankItemPrice lot(currency, product.ID, product.Price.value_or(Price()).value,
                      product.BonusPrice.value_or(Price()).value, product.SpriteName);
    Item item = Find(product.ID);
    if (!item && _isInited) return;
    if (item) {
        // The next assignment overwrites the whole lot, so its scene object is carried over first.
        // Assigning through the pointer lets holders of the shared item see the new values.
        lot.bankLot = item->bankLot;
        *item = lot;
    } else {
        prices.Set(product.ID, item = std::make_shared<BankItemPrice>(lot));
    }
    std::vector<Item>& row = pricesSortedByCurrency[currency];
    if (!std::ranges::count(row, item)) row.push_back(item);
}

BankData::Item BankData::Find(std::string_view productId) const {
    const Item* item = prices.Find(productId);
    return item ? *item : nullptr;
}
