/*
 * Plays the bank, the VIP shop and the refuelling window the way a player would: a test prepares
 * the server or the profile, sends clicks with Take, lets game time pass with Run, and compares
 * the page, the texts and the balances. Server settings meant for the start come before the first
 * Take or Play, since these bring the game up. Singletons such as Bank::Instance belong to the
 * running hangar, so the tests reach for them after that. Timed cases set an end a few seconds
 * ahead and check on both sides of it or just past it.
 */
#include "game/features/hangar/bank/Bank.h"

#include "InBank.h"
#include "backend/World.h"
#include "engine/input/Input.h"
#include "game/features/hangar/bank/RefillGasTank.h"
#include "game/features/hangar/bank/VipShopPage.h"
#include "game/features/hangar/leaderboards/tournament/WeeklyAwardsInfo.h"
#include "game/features/loading/NovaruSplashScreen.h"
#include "game/state/config/loading/OptionsLoader.h"
#include "game/state/project/SceneLoader.h"

using engine::Json;
using testing::ElementsAre;
using enum Novaru::Core::Prices::Common::PriceCurrency;

namespace {

struct BankPage : InBank {
    static std::vector<std::string> GoldRow() {
        std::vector<std::string> names;
        for (const auto& frame : Bank::Instance->RowOf(Gold)) names.push_back(frame->Name());
        return names;
    }
    /// The texts that a lot shows.
    static std::string Texts(std::string_view productId) {
        std::string texts;
        // A text that begins with '^' carries a ten-character prefix, which is cut off so that
        // expectations hold plain words. The semicolon after each text keeps neighbours apart:
        // "250;$1.99;" stands for two labels.
        for (const ui::TextMesh* label : Bank::Instance->Owner().Below(productId)->GetAllBelow<ui::TextMesh>())
            texts += label->Text().substr(label->Text().starts_with('^') ? 10 : 0) + ";";
        return texts;
    }
};

using Vip = InBank;
using FuelWindow = InBank;

}  // namespace

TEST_F(BankPage, IsReadyWhenTheOverlayLiftsAndItsTabsLeadOn) {
    Play("hangar");
    // The checks follow directly on the splash screen's end, without a further Run, so a page that
    // is still being built at that moment fails them.
    RunUntil([] { return !NovaruSplashScreen::IsShowed(); });
    EXPECT_TRUE(Bank::IsReady() && VipShopPage::IsReady());
    EXPECT_THAT(GoldRow(), ElementsAre("novaru.250_gold", "novaru.550_gold", "novaru.1500_gold", "novaru.3200_gold",
                                       "novaru.7000_gold"));

    Take("--click btnBank --click btnSilverMode");
    EXPECT_TRUE(Shows("novaru.10000_silver") && !Shows("novaru.250_gold"));
    Take("--click btnVipMode");
    EXPECT_EQ(Page(), "VipAccountShop");
    // The click on a lot opens the store's sheet over the bank. Back has to close the sheet and
    // nothing else: the page is still Bank while the sheet's cancel button is gone.
    Take("--click btnBack --click novaru.250_gold --wait 0.5");
    engine::Input::Current().Player().Tap("Back");
    EXPECT_TRUE(Shows("page: Bank") && !Shows("btnStoreCancel"));
}

TEST_F(BankPage, AndTheTournamentShowWhatTheServerGivesSinceItsOptionsHaveChanged) {
    Take("--until menu --click btnBank");
    // The game already shows the old catalogue when the server changes: the first lot's value
    // becomes 260, the second lot (550 gold) goes, and the first world award becomes 700.
    server.Visit([](backend::World& world) {
        Json& lots = world.options.Edit("DonateCatalog");
        lots.Edit(0).Set("price", Json::Parse(R"({"currency":"gold","value":260})"));
        lots.EditItems().erase(lots.EditItems().begin() + 1);
        world.options.Edit("TournamentAwards").Edit("world").Edit(0).Edit("price").Set("value", 700);
    });
    EXPECT_TRUE(Await(Get<OptionsLoader>().Renew()));
    Run(3);
    // Renewing the options is enough for the lot's text and for the award. The shorter row is
    // checked after the hangar has been reloaded and its pages built anew.
    EXPECT_THAT(Texts("novaru.250_gold"), testing::StartsWith("260;"));
    EXPECT_EQ(WeeklyAwardsInfo::Instance->FirstAward(NV::Models::WeeklyAwardsArea::World)->value, 700);
    SceneLoader::ReloadHangar();
    Take("--until menu --click btnBank");
    EXPECT_THAT(GoldRow(), ElementsAre("novaru.250_gold", "novaru.1500_gold", "novaru.3200_gold", "novaru.7000_gold"));
}

TEST_F(BankPage, ALotShowsOnlyItsOwnRunningOffer) {
    // Two offers that differ in their end: the first has none and runs, the second ended at second
    // 1 of Unix time and must leave its lot at the plain 550 for $3.99.
    server.Configure(Json::Parse(R"({"options":{"DiscountOfferItems":{"BankOffers":[
        {"id":"novaru.250_gold","price":{"value":350,"currency":"Gold"}},
        {"id":"novaru.550_gold","price":{"value":900,"currency":"Gold"},"endTime":1}]}}})"));
    Take("--until menu --click btnBank --click btnSilverMode");
    EXPECT_EQ(Texts("novaru.25000_silver"), "125,000;$3.99;+25,000 free;");

    Take("--click btnGoldMode");
    // The running offer adds a second amount and the difference: 350 - 250 gives "+100 free".
    EXPECT_EQ(Texts("novaru.250_gold") + Texts("novaru.550_gold"), "250;350;$1.99;+100 free;550;$3.99;");
    // Once the profile says that the discount limit is reached, the offer disappears from the open
    // page, with no reload. The 2.1 seconds give the page time to notice.
    Profile().ApplyProfileChanges(Json::Parse(R"({"IsGoldDiscountLimitReached":true})"));
    Run(2.1);
    EXPECT_EQ(Texts("novaru.250_gold"), "250;$1.99;");
}

TEST_F(BankPage, AFlashSaleStandsInFrontUntilItEnds) {
    Take("--until menu --click btnBank");
    Bank& bank = *Bank::Instance;
    const ui::ScrollArea& area = bank.ScrollAreaOf(Gold);
    // With five lots in the row, asking for the last one leaves the scroll at 0. The same call is
    // repeated below with six lots, where it has to move to the end, 1.
    bank.SetNeededBankLot(Gold, "novaru.7000_gold");
    EXPECT_EQ(area.Value(), 0);

    const double end = GameData::CorrectedCurrentTimeStamp().seconds + 3;
    // The sale names a lot that is already in the row, and it gets a frame of its own in front: 5
    // + 1 = 6.
    Profile().flashSale = Json::Object({{"id", "novaru.1500_gold"}, {"lifetimeEnd", end}});
    bank.OnProfileUpdated();
    // The second update repeats the first on purpose: it must not add another frame for the same
    // sale.
    bank.OnProfileUpdated();
    EXPECT_EQ(std::pair(GoldRow().size(), GoldRow().front()), std::pair(6uz, std::string("novaru.1500_gold")));
    bank.SetNeededBankLot(Gold, "novaru.7000_gold");
    EXPECT_EQ(area.Value(), 1);

    // The sale ends 3 seconds after it was set, so 5.5 seconds take the row past its end and back
    // to five frames.
    Run(5.5);
    const Bank::Frames& row = bank.RowOf(Gold);
    ASSERT_EQ(row.size(), 5u);
    // Read before the first lot is switched off, because that call moves the frames: the second
    // lot must then stand exactly where the first one stood.
    const float first = row[0]->Position().x;
    Bank::SetActiveBankLot(bank.ScrollAreaOf(Gold), row, 0, false);
    EXPECT_EQ(row[1]->Position().x, first);
}

TEST_F(BankPage, TheUnitShopLeadsToTheMissingMoneyAndToVip) {
    // With no money at all, each purchase has to lead somewhere else: the second unit to the
    // silver lots, the ninth, after a yes, to the VIP shop.
    server.Configure(Json::Parse(R"({"newProfile":{"Gold":0,"Silver":0}})"));
    Take("--until menu --click btnShopWindow --click btnVehicle_2 --wait 1 --click btnBuy");
    EXPECT_TRUE(Shows("page: Bank") && Shows("novaru.10000_silver"));
    Take("--click btnBack --click btnVehicle_9 --wait 1 --click btnBuy --click btnYes");
    EXPECT_EQ(Page(), "VipAccountShop");
}

TEST_F(Vip, NewTimeStaysWithItsTwoCansAndARenewalIsLonger) {
    server.Configure(Json::Parse(R"({"options":{"DiscountOfferItems":{"VIPOffers":[]}}})"));
    Take("--until menu --click btnPullPanel --wait 1 --click btnBuyVip");
    EXPECT_TRUE(Shows("+50% experience") && Shows("+50% silver"));
    Take("--click novaru.3_vip --click btnStorePay --wait 3");
    // A tank holds 10 without VIP and 12 with it. The two extra cans arrive full, so fuel is 12 as
    // well.
    EXPECT_EQ(std::tuple(Profile().IsPlayerVIP(), Profile().MaxFuel(), Profile().Fuel()), std::tuple(true, 12, 12.));
    // Three days were bought and a few seconds have passed, hence "2d 23h".
    EXPECT_EQ(Text("lblVipTime") + ", " + Text("lblVipOfferTime7"), "2d 23h, 9");
    EXPECT_EQ(Hangar().Owner().Below<ui::Sprite>("wallet/vip/sign").Color().a, 1);
    Take("--click btnBack");
    EXPECT_FALSE(Shows("btnBuyVip"));
}

TEST_F(Vip, IsAlsoSoldIn2038) {
    using namespace std::chrono;
    // Signed 32-bit Unix time ends on 19 January 2038, so the current time and the new expiry both
    // lie beyond 2147483647. The clock is set before the game starts, so that the whole run sees
    // this date.
    engine::SetNow(sys_days(2038y / February / 1));
    Take("--until menu --click btnVipShop --click novaru.3_vip --click btnStorePay --wait 3");
    EXPECT_TRUE(Profile().IsPlayerVIP());
}

TEST_F(Vip, EndsWithItsTime) {
    Play("menu");
    // The cast drops the fraction of a second, so between two and three seconds remain. VIP
    // therefore still holds after the first Run(2) and is over after the second.
    Profile().SetVipExpirationDate(int(GameData::CorrectedCurrentTimeStamp().seconds) + 3);
    Profile().SetFuel(12);
    Run(2);
    EXPECT_TRUE(Profile().IsPlayerVIP());
    Run(2);
    // The tank shrinks to 10 and the fuel above that is lost with it.
    EXPECT_EQ(std::tuple(Profile().IsPlayerVIP(), Profile().MaxFuel(), Profile().Fuel(), Text("lblVipTime")),
              std::tuple(false, 10, 10., "No VIP"));
}

TEST_F(Vip, ItsEndLeavesTheLargeTankToTheOwnerOfTheUnitThatBringsOne) {
    Take(
        "--until menu --click btnBank --click btnKitsMode --click base_kit --click novaru.base_kit --click "
        "btnStorePay");
    // The kit's unit arrives some time after the payment. VIP is ended only once the unit is
    // there, since that unit is what keeps the limit at 12.
    RunUntil([&] { return Profile().vehicleUpgrades.contains(GameData::EXTRA_FUEL_VEHICLE_ID); });
    Profile().SetVipExpirationDate(int(GameData::CorrectedCurrentTimeStamp().seconds));
    EXPECT_EQ(std::tuple(Profile().IsPlayerVIP(), Profile().MaxFuel(), Profile().Fuel()), std::tuple(false, 12, 12.));
}

TEST_F(Vip, EndsOnTimeWhileTheWindowIsPutAway) {
    Play("menu");
    Profile().SetVipExpirationDate(int(GameData::CorrectedCurrentTimeStamp().seconds) + 30);
    SetPaused(true);
    // VIP has 30 seconds left, and the pause lasts 40. A countdown that stood still during the
    // pause would have about 27 seconds left after the final Run(3), and the check would fail.
    Run(40);
    SetPaused(false);
    Run(3);
    EXPECT_FALSE(Profile().IsPlayerVIP());
}

TEST_F(FuelWindow, CountsDownAndSellsAFullTankOnce) {
    server.Configure(resources.ReadJson("server/empty-tank.json")["server"]);
    Take("--until menu --click btnToBattle --click scnb_Marrowgate_1 --click btnToBattle");
    ASSERT_EQ(Page(), "RefillGasTank");
    EXPECT_TRUE(Shows("btnBuyFuel") && !Shows("btnInvite"));

    // With 600 seconds per can and 3.25 cans, the next can needs 0.75 * 600 = 450 seconds, shown
    // as "7:30", and a full tank of 10 needs 6.75 * 600 = 4050.
    Get<GameData>().refuellingTime = 600;
    Profile().SetFuel(3.25);
    // The tick is raised by hand, so the window recalculates before any more fuel flows in.
    IHangar::OnTimerTick->Raise(0);
    EXPECT_EQ(std::pair(Text("refill/timer"), *RefillGasTank::RefillSecondsRemainingFull),
              std::pair(std::string("7:30"), 4050));

    const int price = Profile().GoldForFullFuelTank();
    // The answer is held back for two seconds, so the second click falls while the first request
    // is under way. One request and one price taken show that it was ignored.
    server.Script("/shop/buyFullFuel", backend::Fault::Delay(2));
    Take("--click btnBuyFuel --click btnBuyFuel --wait 3");
    EXPECT_EQ(std::tuple(server.Count("/shop/buyFullFuel"), Profile().Gold(), Profile().Fuel(), Page()),
              std::tuple(1, 5000 - price, 10., "ConsumablesPage"));
    // With a full tank, the call must leave the current page alone.
    RefillGasTank::Instance->ShowRefillGasTankWindow();
    EXPECT_EQ(Page(), "ConsumablesPage");
}

TEST_F(FuelWindow, StaysOpenAndSaysWhyTheServerRefuses) {
    server.Configure(resources.ReadJson("server/empty-tank.json")["server"]);
    server.Script("/shop/buyFullFuel", backend::Fault::Refuse(backend::Error::INTERNAL_INVALID_PARAMETERS));
    Play("menu");
    RefillGasTank::Instance->ShowRefillGasTankWindow();
    Take("--click btnBuyFuel --wait 10");
    // A refusal opens a message over the window; once it is closed, the window is still there for
    // another try.
    EXPECT_TRUE(Shows("This is not available to you right now."));
    Take("--click okButton");
    EXPECT_EQ(Page(), "RefillGasTank");
}

TEST_F(FuelWindow, LeadsToTheBankWithoutGold) {
    server.Configure(Json::Parse(R"({"newProfile":{"Gold":0,"Fuel":0}})"));
    Play("menu");
    RefillGasTank::Instance->ShowRefillGasTankWindow();
    Take("--click btnBuyFuel");
    EXPECT_TRUE(Shows("page: Bank") && Shows("novaru.250_gold"));
    // Back returns to the window that sent the player to the bank, not to the menu.
    Take("--click btnBack");
    EXPECT_EQ(Page(), "RefillGasTank");
}
