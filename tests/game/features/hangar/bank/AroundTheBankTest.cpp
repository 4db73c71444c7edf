/*
 * Follows payments, VIP status and fuel through the places around the bank: battle, results
 * screen, shop, menu and the windows over it. Most tests play the hangar by clicks and then ask
 * for the page, the profile or the messages heard. Faults of the store or the server have to be
 * set before the clicks that run into them. The last test reads offer and store records without
 * starting a game.
 */
#include "InBank.h"
#include "game/common/exchange/messages/BankMessages.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/localization/Localizer.h"
#include "game/features/hangar/bank/BankLot.h"
#include "game/features/hangar/bank/BankLotsPanel.h"
#include "game/features/hangar/bank/IapManager.h"
#include "game/features/hangar/bank/RefillGasTank.h"
#include "game/features/hangar/bank/VipShopPage.h"
#include "game/features/hangar/bank/vip/VipManager.h"
#include "game/state/catalogue/products/StoreIds.h"
#include "support/Battle.h"

using namespace Novaru::Global::Messages;
using backend::Fault;
using engine::Json;

namespace {
using AroundTheBank = InBank;
}

TEST(BankAndBattle, APaymentThatIsApprovedInABattleIsThereAfterIt) {
    Battle battle(Battle::Mode::Deathmatch, Battle::Start::InHangar);
    // The refusal keeps the payment open while the battle is entered; once the script is cleared,
    // validation can succeed.
    battle.server.Script(InBank::VALIDATE, Fault::Refuse(backend::Error::INTERNAL_INVALID_PARAMETERS));
    battle.Take("--click btnBank --click btnKitsMode --click vip_kit --click novaru.vip_kit --click btnStorePay");
    battle.Enter();
    battle.server.ClearScript();
    battle.RunUntil([] { return !IapManager::Instance->IsProcessContinous(); }, 20);
    battle.Run(2);
    // The soldier is still there, so the late approval has not torn the player out of the battle.
    EXPECT_NO_THROW(battle.Me());
    EXPECT_TRUE(battle.Get<ProfileInfo>().IsPlayerVIP());
    EXPECT_FALSE(InBank::HasMessage());
}

TEST_F(AroundTheBank, ADeadStoreLetsThePlayerIntoABattle) {
    SetStoreFault("Init", "fail");
    // Going all the way to the battle shows that nothing on the way waits for the store.
    Take("--until menu --click btnToBattle --click scnb_Marrowgate_1 --click btnToBattle --until battle");
    EXPECT_FALSE(IapManager::IsInitialized());
}

TEST_F(AroundTheBank, TheResultsLeadToTheVipShopAndTheBankAndComeBack) {
    Play("menu");
    Leave();
    Until("results").Take("--wait 1 --click btnBank");
    EXPECT_EQ(Page(), "Bank");
    Take("--click btnBack --click btnBuyVip");
    EXPECT_EQ(Page(), "VipAccountShop");
    Take("--click novaru.1_vip --click btnStorePay --wait 2 --click btnBack");
    // Back leads to the results, where the shop was opened, and not to the menu. The offer of VIP
    // is gone there, since the player now has it.
    EXPECT_EQ(Page(), "AfterBattleScreen");
    EXPECT_FALSE(Shows("btnBuyVip"));
    Take("--click btnOkMain");
    EXPECT_EQ(Page(), "MainMenu");
}

TEST_F(AroundTheBank, TheSheetNamesEachProductOnSaleInThePlayersLanguage) {
    Play("menu");
    for (const auto& [id, product] : Get<GameData>().productCatalog)
        if (!id.contains("_kit")) EXPECT_TRUE(Localizer::Instance->ContainsKey("product_" + id.substr(7))) << id;
    // With a title that no translation contains, the name on the sheet can only have come from the
    // localized text.
    Get<GameData>().productCatalog.at("novaru.550_gold").Title = "Untranslated";
    Take("--click btnBank --click novaru.550_gold");
    EXPECT_TRUE(Shows("Pouch of gold"));
}

TEST_F(AroundTheBank, TheVipShopScrollsToALot) {
    Take("--until menu --click btnVipShop");
    auto& area = Hangar().Owner().Below<ui::ScrollArea>("vipsPanel");
    // Made narrow, so that the lots do not all fit and there is something to scroll.
    area.Owner().SetSize({600, 592});
    // The order matters: the unknown product must leave the area at the 1 that the first one
    // reached, and the last brings it back to 0.
    for (const auto& [product, value] : {std::pair{"novaru.30_vip", 1.f}, {"moon", 1.f}, {"novaru.1_vip", 0.f}}) {
        VipShopPage::Instance->GoToNeededOffer(product);
        EXPECT_EQ(area.Value(), value) << product;
    }
}

TEST_F(AroundTheBank, AVipSeesItInTheMenu) {
    Play("menu");
    const engine::SceneObject& crown = *Hangar().Owner().Below("vipIconSquad");
    const auto& sign = Hangar().Owner().Below<ui::Sprite>("wallet/vip/sign");
    EXPECT_EQ(std::pair(crown.IsActive(), sign.Color().a), std::pair(false, 0.3f));
    // The latest time an int can hold, so VIP does not run out during the test. The menu has to
    // change at once, as no frame is run before the next check.
    Profile().SetVipExpirationDate(INT_MAX);
    EXPECT_EQ(std::pair(crown.IsActive(), sign.Color().a), std::pair(true, 1.f));
}

TEST_F(AroundTheBank, CompletingAFirstVipPurchaseReloadsTheHangar) {
    Play("menu");
    const auto& purchases = Heard<VipAccountPurchasedMessage>();
    VipManager::Instance->OnVipPurchased();
    // The larger, full tank is there straight away, before the hangar goes down for its reload.
    EXPECT_EQ(std::tuple(purchases.size(), Profile().MaxFuel(), Profile().Fuel()), std::tuple(1u, 12, 12.));
    RunUntil([] { return !HangarController::Instance; }, 10);
}

TEST_F(AroundTheBank, AnInvitationClosesOnlyTheFuelWindow) {
    // The server has to be given its empty tank before the hangar loads the profile.
    server.Configure(resources.ReadJson("server/empty-tank.json")["server"]);
    Play("menu");
    const auto& bonuses = Heard<BuyFuelForInviteMessage>();
    RefillGasTank::Instance->ShowRefillGasTankWindow();
    Publish<FriendInviteSuccessMessage>();
    EXPECT_EQ(Page(), "MainMenu");
    Take("--click btnBank");
    Publish<FriendInviteSuccessMessage>();
    // The second invitation leaves the bank open, yet both have asked for the bonus.
    EXPECT_EQ(std::pair(Page(), bonuses.size()), std::pair(std::string("Bank"), 2uz));
}

TEST_F(AroundTheBank, ALotsPanelMakesOnlyTheLotsThatItHasTemplatesFor) {
    Play("menu");
    // The panel's own inactive child serves as the template for free vehicles, and no template is
    // named for lots on sale. The second call below therefore makes nothing.
    auto& panel = *Hangar()
                       .GuiCamera()
                       ->Owner()
                       .Load(R"(
lots size=900,640: ScrollArea, BankLotsPanel scrollableBehaviour=self freeVehicleLotsPrefab=model
  : HorizontalScrollableItemsBehaviour itemsPanel=self
  content
  model active=false: Hangar/Bank/Lot)")
                       .Get<BankLotsPanel>();
    panel.CreateFreeVehicleLot();
    EXPECT_EQ(panel.FreeVehicleLot()->Name(), "FreeVehicleOffer");
    EXPECT_FALSE(panel.CreatePurchasebleLot());
}

TEST(BankRecords, AVipOfferNeedsAPriceAndAStoreIdAKnownStore) {
    const auto offer =
        VipOffer::ParseOffers(Json::Parse(R"({"duration":200000,"price":{"currency":"gold","value":9}})"));
    // 200000 seconds are 2.3 days of 86400, and the fraction is cut off.
    EXPECT_EQ(std::pair(offer.value().DurationInDays(), offer.value().Price.value), std::pair(2, 9));
    // Without a price there is no offer at all, rather than one that costs nothing.
    EXPECT_FALSE(VipOffer::ParseOffers(Json::Parse(R"({"id":1,"duration":86400})")));

    const Json record = Json::Parse(R"({"Id":"coins","Store":"AmazonApps"})");
    // The record survives reading and writing unchanged, while an unknown store name throws.
    EXPECT_EQ(StoreSpecificId::FromDictionary(record).ToDictionary(), record);
    EXPECT_ANY_THROW(StoreSpecificId::FromDictionary(Json::Parse(R"({"Store":"Bazaar"})")));
}
