#include "InShop.h"
#include "engine/interface/controls/ScrollArea.h"
#include "game/features/hangar/shops/boxes/HangarDeliverBox.h"
#include "game/features/hangar/shops/boxes/HangarSaleBoxes.h"
#include "game/features/hangar/shops/cells/BodykitShopItemCell.h"
#include "game/features/hangar/shops/pools/BodykitPool.h"

using Novaru::Core::Prices::Common::Price, Novaru::Core::Prices::Common::PriceCurrency;

namespace {

struct ShopBoxes : InShop {
    void SetUp() override { Open(); }
    std::string Shown(ActionBoxType type, const engine::Component& box) {
        MenuController::SetActionBoxType(type);
        RunFrames(2);
        return Texts(box.Owner());
    }
    static MenuController& Menu() { return *MenuController::Instance; }
};

/// Lists the weapons with nothing but the generic base.
struct PlainShop : ShopOf<BodykitShopItemCell> {
    std::string_view GuiPageName() const override { return "Plain"; }
    void OnCellSelected(int itemId) override { isAnother = SelectToggle(FindCell(itemId)->Toggle(), true); }
    ItemList ShopItems() const override { return {DecalPool::Known().begin(), DecalPool::Known().end()}; }
    const engine::Template& CellPrefabFor(const Item&) const override { return cell; }

    engine::Template cell = engine::Template::FromText("cell", "cell: Hangar/Shop/Cell, DecalShopItemCell toggle=self");
    bool isAnother = false;
};

}  // namespace

COMPONENT(PlainShop);

TEST_F(ShopBoxes, ARentShowsItsLengthUnlessItIsUnlimited) {
    Pattern& pattern = *PatternPool::Find(1);
    Menu().rentBox->SetPrice({1'234'567, PriceCurrency::Silver});
    for (const auto& [hours, text] : {std::pair{72.0, "For 3 d|RENT|1,234,567"}, {9999, "|BUY|1,234,567"}}) {
        pattern.lifetime = hours;
        Menu().rentBox->SetBonusStatusText(pattern);
        EXPECT_EQ(Shown(ActionBoxType::Rent, *Menu().rentBox), text);
    }

    HangarRentingBox& box = *Menu().rentingBox;
    box.SetBonusStatusText(pattern);
    box.SetProgress(1.5f);
    EXPECT_EQ(box.Progress(), 1);
    for (const auto& [seconds, text] : {std::pair{3660, "+3% armor|1h 1min|In use"},
                                        {0, "+3% armor|1h 1min|In use"},
                                        {100'000'000, "+3% armor|In use"}}) {
        box.SetRemain(seconds);
        EXPECT_EQ(Shown(ActionBoxType::Renting, box), text);
    }

    pattern.speedGain = -.1f;
    pattern.magazineGain = 5;
    box.SetBonusStatusText(pattern);
    box.SetRemain(3660);
    RunFrames(2);
    EXPECT_GE(ui::RectOf(*box.Owner().Below("lblBonusStats")).min.y,
              ui::RectOf(*box.Owner().Below("progressBar")).max.y);
}

TEST_F(ShopBoxes, SaleBoxesAskForTheOffersPrice) {
    const Price full{400, PriceCurrency::Gold}, reduced{300, PriceCurrency::Gold};
    Menu().saleBuyingBox->SetPrice(full);
    EXPECT_EQ(Menu().saleBuyingBox->Price(), Price());  // the unit in view is not on sale

    Menu().saleRentBox->SetDiscountPrice(reduced);
    Menu().saleRentBox->SetPrice(full);
    EXPECT_EQ(Shown(ActionBoxType::RentSale, *Menu().saleRentBox), "|400|RENT|300");
    EXPECT_EQ(MenuController::CurrentActionBox()->Price(), reduced);
}

TEST_F(ShopBoxes, ANegativeTimeKeepsTheDeliveryBoxesLast) {
    Menu().deliverBox->SetPrice({5, PriceCurrency::Gold});
    Menu().deliverBox->SetRemain(59);
    Menu().deliverBox->SetRemain(-1);
    EXPECT_THAT(Shown(ActionBoxType::Deliver, *Menu().deliverBox), testing::EndsWith("59s|GET NOW|5"));
}

TEST_F(ShopBoxes, BonusesAreWrittenInPerCentWithOneSign) {
    Pattern& pattern = *PatternPool::Find(1);
    pattern.magazineGain = 5;
    pattern.reloadGain = -.1f;
    pattern.speedGain = -.2f;
    EXPECT_EQ(pattern.GetBonusesText(), "+3% armor\n+5 rounds\n-10% reload time");
}

TEST_F(ShopBoxes, AShopOnTheGenericBaseListsAndSelectsItsItems) {
    Take("--click btnBack");
    DecalPool::Find(2)->isSpecial = true;
    DecalPool::Find(1)->isHidden = true;  // but owned
    DecalPool::Find(3)->description = "Badger_Mk2";
    const auto& shop = *Hangar()
                            .GuiCamera()
                            ->Owner()
                            .Load("shop: Group, PlainShop\n  scrollableArea: Hangar/Shop/Row")
                            .Get<PlainShop>();
    EXPECT_EQ(PlainShop::Selectors().size(), 7u);
    EXPECT_FALSE(PlainShop::FindCell(2));
    EXPECT_EQ(shop.ScrollableArea().ContentLength(), 2 + 7 * 216 + 480);

    Take("--click btnBodykit_1 --click btnBodykit_3");
    EXPECT_TRUE(shop.isAnother);
    EXPECT_THAT(Texts(PlainShop::FindCell(3)->Owner()), testing::StartsWith("Badger|"));
    Take("--click btnBodykit_3");
    EXPECT_FALSE(shop.isAnother);
}
