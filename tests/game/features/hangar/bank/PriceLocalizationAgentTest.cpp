#include "game/features/hangar/bank/PriceLocalizationAgent.h"

#include "game/common/localization/DecimalExtensions.h"
#include "game/common/localization/Localizer.h"
#include "game/features/hangar/bank/IapManager.h"
#include "game/state/catalogue/products/NovaruProduct.h"
#include "game/state/config/GameData.h"
#include "support/Game.h"

using DecimalExtensions::FormatCurrency;

/// A store that is ready, and sells everything at one price.
struct OnePriceStore : IapManager, platform::StoreController {
    void OnWake() override { Instance = this; }
    const platform::StoreController* ReadyStore() const override { return this; }
    std::optional<platform::StoreProduct> FindProduct(std::string_view) const override {
        if (isBroken) throw std::runtime_error("the store is gone");
        return product;
    }
    std::optional<platform::StoreProduct> product;
    bool isBroken = false;
};
COMPONENT(OnePriceStore);

TEST(DecimalExtensions, WritesMoneyAsItsCountryDoes) {
    EXPECT_EQ(FormatCurrency(1234.5, "usd"), "$1,234.50");
    EXPECT_THAT(FormatCurrency(99, "RUB"), testing::AllOf(testing::StartsWith("99,00"), testing::EndsWith("₽")));
    EXPECT_EQ(FormatCurrency(1234.5, "xyz"), "1234.50 XYZ");
}

TEST(PriceLocalizationAgent, TheStoresPriceReplacesTheCataloguesIfTheLabelCanDrawIt) {
    Game game;
    game.settings.LayOver(engine::Json::Parse(R"({"store":{"faults":{"GetProducts":"hang"}}})"));
    GameData& gameData = game.Until("options").Get<GameData>();
    game.RunUntil([&] { return game.Get<Localizer>().Loaded(); });
    gameData.cultureInfo = *engine::Culture::Named("de-DE");
    const auto& product = gameData.productCatalog.begin()->second;
    const std::string cataloguePrice = FormatCurrency(product.CostForPlayer, product.Currency);
    auto& label = *game.Show("advice_1: Text").Get<ui::TextMesh>();
    const auto priceOf = [&](std::string_view id) { return PriceLocalizationAgent::GetLocalizedString(id, label); };

    EXPECT_EQ(priceOf(product.ID), cataloguePrice);
    EXPECT_EQ(priceOf("unknown"), game.Get<Localizer>().GetText("advice_1"));
    label.Owner().SetName("noKey");
    EXPECT_EQ(priceOf("unknown"), "");

    auto& store = game.Add<OnePriceStore>();
    const std::pair<std::optional<platform::StoreProduct>, std::string> cases[] = {
        {std::nullopt, cataloguePrice},
        {{{true, "", 4.99, "EUR"}}, cataloguePrice},
        {{{true, "4,99 €", 4.99, "EUR"}}, "4,99 €"},
        {{{true, "1234.5 ﷼", 1234.5, "IRR"}}, "IRR 1.234,50"},
        {{{true, "0.02 ﷼", 0.02, "IRR"}}, "0.02 ﷼"},
    };
    for (const auto& [offer, text] : cases) {
        store.product = offer;
        EXPECT_EQ(priceOf(product.ID), text);
    }
    store.isBroken = true;
    EXPECT_EQ(priceOf(product.ID), cataloguePrice);
}
