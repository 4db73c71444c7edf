#include "game/ui/prices/CountingLabel.h"
#include "game/ui/prices/OldPriceRenderer.h"
#include "game/ui/prices/PriceRenderer.h"
#include "game/ui/prices/SaleSticker.h"
#include "support/Game.h"
#include "support/Places.h"

using enum Novaru::Core::Prices::Common::PriceCurrency;

TEST(PriceRenderer, ShowsTheCoinAndTintsOnlyALabelThatReadsColours) {
    Game game;
    auto& plain = game.Show("price: PriceLabel");
    plain.Get<PriceRenderer>()->SetPrice({1500, Gold});
    EXPECT_EQ(plain.Below<ui::TextMesh>("amount").Text(), "1,500");
    EXPECT_EQ(plain.Below<ui::Sprite>("sprCoins").Color(), ui::Color("gold"));

    auto& rich =
        game.Show("price: PriceRendererEx goldSprites=a silverSprites=b\n  a: Sprite\n  b: Sprite\n  amount: Text");
    rich.Get<PriceRenderer>()->SetPrice({1, Gold});
    rich.Get<PriceRenderer>()->SetPrice({20, Silver});
    EXPECT_EQ(ShownBelow(rich), "b amount");
    EXPECT_EQ(rich.Below<ui::TextMesh>("amount").Text(), "^C82AFAFFF20");
}

TEST(OldPriceRenderer, StrikesTheWholeAmountThrough) {
    Game game;
    auto& old = game.Show(
        "old: OldPrice colorizeCrossedLineAsMoneyLabel=true sprRedLine.color=#FF000080\n  oldCurrencyCoins: Sprite");
    old.Get<OldPriceRenderer>()->SetOldPrice({3200, Gold});
    auto& line = old.Below<ui::Sprite>("sprRedLine");
    EXPECT_FLOAT_EQ(line.Owner().Size().x, old.Get<ui::TextMesh>()->Measure("3,200").x + 15);
    EXPECT_NEAR(line.Color().g, 0x87 / 255., .01);
    EXPECT_NEAR(line.Color().a, .5, .01);
    EXPECT_EQ(old.Below<ui::Sprite>("oldCurrencyCoins").ImageName(), "gold");
}

TEST(CountingLabel, CountsToANewAmountWithinASecondUnlessItIsHidden) {
    Game game;
    auto& gold = game.Show("gold: Money");
    const std::string& text = gold.Get<ui::TextMesh>()->Text();
    for (int value : {100, 2000}) gold.Get<CountingLabel>()->SetValue(value);
    EXPECT_EQ(text, "100");
    game.Run(.4);
    EXPECT_THAT(text, testing::StartsWith("1,5"));
    game.Run(.6);
    EXPECT_EQ(text, "2,000");
    for (int value : {50, 70}) gold.Get<CountingLabel>()->SetValue(value);
    EXPECT_EQ(text, "2,000");
    gold.SetActive(false);
    EXPECT_EQ(text, "70");
}

TEST(SaleSticker, FillsItsFormatOrEmptiesTheLabel) {
    Stage stage;
    for (auto [format, text] :
         {std::pair(R"(-{0}%\n)", "-25%\n"), {"{{{0:D3}}}", "{025}"}, {"{0} of {1}", ""}, {"{0", ""}}) {
        auto& sale = stage.Show(fmt::format("sale: Sale text=old formatString=\"{}\"", format));
        sale.Get<SaleSticker>()->SetTextWithFormatString(25);
        EXPECT_EQ(sale.Below<ui::TextMesh>("label").Text(), text);
    }
    EXPECT_EQ(stage.Logged("Cant SetText to label canvas/sale! Error"), 2);
}
