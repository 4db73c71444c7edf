/*
 * Chooses the price text for a product's label. GetLocalizedString prefers the store's text; if
 * the store is not ready, the lookup throws or the product has no text there, GetCataloguePrice
 * supplies one instead.
 */
#include "game/features/hangar/bank/PriceLocalizationAgent.h"

#include "engine/interface/TextMesh.h"
#include "engine/text/Strings.h"
#include "game/common/localization/DecimalExtensions.h"
#include "game/common/localization/Localizer.h"
#include "game/features/hangar/bank/IapManager.h"
#include "game/state/catalogue/products/NovaruProduct.h"
#include "game/state/config/GameData.h"

namespace {

/// Test stores report a price of a cent or two for every product.
constexpr double HIGHEST_TEST_PRICE = 0.02;

bool IsAllCharsInFont(const ui::Font& font, std::string_view text) {
    // Compares whole characters, not bytes, since a currency sign can take several bytes in UTF-8.
    return std::ranges::all_of(engine::ToCharacters(text), [&](char32_t letter) { return font.Has(letter); });
}

std::string GetCataloguePrice(std::string_view productId, const ui::TextMesh& label) {
    if (const auto* product = GameData::Instance->productCatalog.Find(productId))
        return DecimalExtensions::FormatCurrency(product->CostForPlayer, product->Currency);
    std::string text;
    // A product outside the catalogue has no price to format, so the label's own name serves as
    // the localization key.
    Novaru::Core::Ex::LocalizerEx::ExTryGetText(*Localizer::Instance, label.Name(), text);
    return text;
}

std::optional<platform::StoreProduct> FindInStore(std::string_view productId) {
    if (!IapManager::IsInitialized()) return {};
    try {
        return IapManager::StoreController().FindProduct(productId);
    } catch (const std::exception&) {
        return {};  // the catalogue's price stands
    }
}

}  // namespace

std::string PriceLocalizationAgent::GetLocalizedString(std::string_view productId, const ui::TextMesh& label) {
    const auto product = FindInStore(productId);
    if (!product || product->localizedPriceString.empty()) return GetCataloguePrice(productId, label);
    // Test prices skip the font check and are shown as the store wrote them.
    if (product->localizedPrice <= HIGHEST_TEST_PRICE || IsAllCharsInFont(label.Font(), product->localizedPriceString))
        return product->localizedPriceString;
    // A price of 149.5 in RUB becomes "RUB 149.50", with the separators of the game's culture.
    return engine::Format(GameData::Instance->cultureInfo, "{0} {1:N2}", product->isoCurrencyCode,
                          product->localizedPrice);
}
