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
    if (_spriteName.empty()) _spriteName = fmt::format("{0}_{1}", FullPrice().SpriteName(), 0);
}

void BankData::Init(const Novaru::Core::Bank::Common::ProductCatalog& products) {
    if (std::exchange(_isInited, true)) return;
    for (const auto& [key, product] : products) {
        if (product.Type != ProductType::Gold && product.Type != ProductType::Silver) continue;
        const auto currency = product.Type == ProductType::Gold ? PriceCurrency::Gold : PriceCurrency::Silver;
        prices.Set(product.ID,
                   std::make_shared<BankItemPrice>(currency, product.ID, product.Price.value_or(Price()).value,
                                                   product.BonusPrice.value_or(Price()).value, product.SpriteName));
    }
    for (const PriceCurrency currency : {PriceCurrency::Gold, PriceCurrency::Silver}) {
        std::vector<Item>& sorted = pricesSortedByCurrency[currency];
        for (const auto& [id, item] : prices)
            if (item->currency == currency) sorted.push_back(item);
        std::ranges::stable_sort(sorted, {}, &BankItemPrice::FullPriceValue);
    }
}

BankData::Item BankData::Find(std::string_view productId) const {
    const Item* item = prices.Find(productId);
    return item ? *item : nullptr;
}
