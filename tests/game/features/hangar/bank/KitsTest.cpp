/*
 * Opens the kits tab of the bank and follows kits from their row to the details page, the payment
 * and the delivery. A test first shapes the server's records, then starts the game, since the row
 * is built from what was loaded. Later changes go straight to the models through
 * KitsManager::Instance, mostly to let a kit run out within seconds. Leaving a page, losing a kit
 * and receiving one late each have their own target page, and most tests check that.
 */
#include "InBank.h"
#include "backend/World.h"
#include "engine/text/Format.h"
#include "game/common/exchange/messages/BankMessages.h"
#include "game/features/hangar/bank/Bank.h"
#include "game/features/hangar/bank/kits/KitsManager.h"
#include "game/features/hangar/bank/kits/models/NewbieKitModel.h"

using BankKits::BaseKit::KitsManager;
using engine::Json;
using testing::HasSubstr;

namespace {

struct Kits : InBank {
    void Open() { Take("--until menu --click btnBank --click btnKitsMode"); }
    /// Changes the server's record of a base kit, before the game starts.
    void Amend(std::size_t kit, std::string_view members) {
        server.Visit([&](backend::World& world) {
            // Merge overlays the given members and keeps the rest of the record. The index follows
            // the row: 0 is base_kit, 1 is supply_kit.
            world.options.Edit("Kits").Edit("Base").Edit(kit).Merge(Json::Parse(members));
        });
    }
    static std::string Lots() {
        std::vector<std::string> names;
        // Inactive buttons are included, so a kit is missing from the result only when its button
        // is gone, not when it is merely hidden.
        for (auto* button : Bank::Instance->KitsScrollArea().Content().GetAllBelow<ui::Button>(engine::Inactive::Too))
            names.push_back(button->Name());
        return engine::Join(names, " ");
    }
    /// The visible texts of an object, separated by "|".
    std::string Texts(std::string_view name) {
        // Half a second lets the labels take their current values before they are read.
        Run(0.5);
        return engine::Join(Find(name).GetAllBelow<ui::TextMesh>() | std::views::transform(&ui::TextMesh::Text), "|");
    }
};

}  // namespace

TEST_F(Kits, ANewbieKitIsBoughtFromItsDetailsAndLeavesTheRow) {
    Open();
    EXPECT_EQ(Lots(), "base_kit supply_kit vip_kit gold_kit vehicle_kit");
    EXPECT_THAT(Texts("gold_kit"), HasSubstr("Time left: 2d 23h|Details|400"));
    Take("--click vip_kit");
    EXPECT_THAT(Texts("vipKitOffer"), HasSubstr("30 days of VIP for $5.99"));
    Take("--click btnBack --click vehicle_kit");
    EXPECT_THAT(Texts("vehicleKitOffer"), HasSubstr("Sapper|+2%"));

    // Collects from here on, so it has to be taken before the purchase.
    const auto& bought = Heard<Novaru::Global::Messages::StarterKitBoughtMessage>();
    Take("--click btnBack --click gold_kit --click novaru.gold_kit --click btnStorePay --wait 4");
    EXPECT_EQ(Page(), "MainMenu");
    // The kit brings 100 gold on top of 5000. It is announced once, and its button leaves the row.
    EXPECT_EQ(Profile().Gold(), 5100);
    EXPECT_FALSE(Profile().goldKitAwardIsObtained);
    EXPECT_EQ(bought.size(), 1u);
    EXPECT_EQ(Lots(), "base_kit supply_kit vip_kit vehicle_kit");
}

TEST_F(Kits, OneThatIsApprovedLateLeavesThePlayerWhereHeIs) {
    Open();
    for (const auto& [kit, exit] : {std::pair{"vehicle_kit", "btnBack"}, {"base_kit", "btnExit"}}) {
        // The refusals keep the payment waiting, so the player can leave the details before it is
        // approved.
        server.Script(VALIDATE, backend::Fault::Refuse(backend::Error::INTERNAL_SERVER_ERROR));
        Take(fmt::format("--click {0} --click novaru.{0} --click btnStorePay --wait 1 --click {1}", kit, exit));
        // Counted while the server still refuses, so any growth afterwards comes from the late
        // approval.
        const std::size_t units = Profile().vehicleUpgrades.size();
        GUIPager::SetActivePage("VehicleShopWindow");
        server.ClearScript();
        RunUntil([&] { return Profile().vehicleUpgrades.size() > units; });
        // The unit has arrived. Two more seconds leave room for an unwanted page change, which is
        // what the check looks for.
        Run(2);
        EXPECT_EQ(Page(), "VehicleShopWindow") << kit;
        Take("--click btnBack --wait 1");
    }
}

TEST_F(Kits, AWeaponOfABaseKitLeadsToTheKitAndIsForRentOnceThatIsBought) {
    Take("--until menu --click btnShopWindow");
    // The unit carries the kit's remaining time as long as the kit can be bought; after the
    // purchase it reads "Owned" and the time is gone.
    EXPECT_THAT(Texts("btnVehicle_6"), HasSubstr("2d 23h"));
    Take("--click btnBack --click btnWeapon --click btnBodykit_4");
    // The weapon cannot be rented yet and leads to the kit's details instead. Buying the kit opens
    // the rent.
    EXPECT_FALSE(Shows("button: btnRent"));
    Take("--click btnBaseKitDetails");
    EXPECT_THAT(Texts("baseKitOffer"),
                AllOf(HasSubstr("Medic pack"), HasSubstr("SALE 40%"), HasSubstr("200|20,000|7")));

    Take("--click novaru.base_kit --click btnStorePay --wait 4 --click btnShopWindow");
    EXPECT_THAT(Texts("btnVehicle_6"), AllOf(HasSubstr("Medic|Owned"), Not(HasSubstr("2d"))));
    Take("--click btnBack --click btnWeapon --click btnBodykit_4");
    EXPECT_TRUE(Shows("button: btnRent"));
}

TEST_F(Kits, AUnitThatOnlyAKitHoldsLeadsToIt) {
    server.Visit(
        [](backend::World& world) { world.options.Edit("TanksData").Edit("tanks").Edit(5).Set("special", true); });
    Take("--until menu --click btnShopWindow --click btnVehicle_6 --wait 1 --click btnBaseKitDetails");
    EXPECT_EQ(Page(), "BaseKit_details");
    // The exit leads back to the shop the player came from, not to the bank.
    Take("--click btnExit");
    EXPECT_EQ(Page(), "VehicleShopWindow");
}

TEST_F(Kits, AKitWithoutAUnitListsTheRewardsThatExistInTheirOrder) {
    // No gold and a camouflage with the unknown id 99 give no entry among the rewards, and the
    // text "3" is read as three days of VIP.
    Amend(1, R"({"gold":0,"vip":"3","camouflageId":99,"decalId":2,"crewId":4,"maxPurchaseCount":3})");
    Open();
    Take("--click supply_kit");
    EXPECT_EQ(Texts("rewardItemsManager"), "15,000|Silver|3 d|VIP|7d 0h|Crew|3d 0h|Weapon");
    EXPECT_THAT(Texts("baseKitOfferWithoutUnit"), HasSubstr("|4d 23h|3 pc.|$3.99|BUY|$1.99"));
    EXPECT_EQ(Find("RewardContainerSilver").Below<ui::Sprite>("itemSprite").ImageName(), "silver_0");
}

TEST_F(Kits, APatternInAKitShowsItsPictureAndHowLongItLasts) {
    Amend(1, R"({"camouflageId":1})");
    Open();
    Take("--click supply_kit");
    EXPECT_THAT(Texts("rewardItemsManager"), HasSubstr("3d 0h|Camouflage"));
    // A known camouflage id gives an entry with a picture of its own, unlike the unknown one in
    // the test before.
    EXPECT_EQ(Find("RewardContainerCamo").Below<ui::Sprite>("itemSprite").ImageName(), "swatch01");
}

TEST_F(Kits, ABaseKitThatRunsOutClosesItsPageAndAnEndlessOneStays) {
    // With no duration the second kit would be over at once; "infinite" is what keeps it in the
    // row.
    Amend(1, R"({"infinite":true,"duration":0})");
    Open();
    Take("--click base_kit");
    // One second is set while the details are open, so the kit runs out under the player's eyes.
    // Its page has to close, and its button has to go.
    KitsManager::Instance->BaseKits()[0]->RefreshData(Json::Parse(R"({"duration":1})"));
    Run(3);
    EXPECT_EQ(Page(), "MainMenu");
    EXPECT_EQ(Lots(), "supply_kit vip_kit gold_kit vehicle_kit");
}

TEST_F(Kits, WhenTheLastOneRunsOutTheBankShowsTheGold) {
    // Leaves no newbie kits, so the row empties once the base kits are over and the tab has
    // nothing to show.
    server.Configure(Json::Parse(R"({"options":{"Kits":{"newbieDuration":0}}})"));
    Open();
    for (const auto& kit : KitsManager::Instance->BaseKits()) kit->RefreshData(Json::Parse(R"({"duration":1})"));
    Run(3);
    EXPECT_EQ(std::pair(Page(), Shows("novaru.550_gold")), std::pair(std::string("Bank"), true));
}

TEST_F(Kits, ANewbieKitStaysUntilTheServerWithdrawsItWithNoTimeLeft) {
    Open();
    KitsManager::Instance->NewbieKits()
        .at("novaru.gold_kit")
        ->Update(Json::Parse(R"({"availableTo":1,"needToShow":true})"));
    Run(2);
    EXPECT_THAT(Texts("gold_kit"), HasSubstr("Time left: 0min 0s|"));
}

TEST_F(Kits, WithAClosedStoreThereIsNoWayToThem) {
    // Set before the start. Both ways to the kits must be closed: the tab in the bank and the
    // button in the menu.
    server.Configure(Json::Parse(R"({"store":{"acceptStandIn":false}})"));
    Take("--until menu --click btnBank");
    EXPECT_FALSE(Shows("btnKitsMode"));
    EXPECT_FALSE(Hangar().Owner().Below("btnBaseKit")->IsActive());
}

TEST_F(Kits, TheTabOpensByItselfAfterSoManyHangarsWithoutIt) {
    // A rate of 1 means one hangar without the tab: the first visit stays on the main menu, and
    // the return opens the kits by itself.
    server.Configure(Json::Parse(R"({"options":{"Kits":{"kitsAfterBattleShowingRate":1}}})"));
    Take("--until menu --wait 1");
    EXPECT_EQ(Page(), "MainMenu");
    EXPECT_TRUE(Hangar().Owner().Below("btnBaseKit")->IsActive());
    Leave();
    ComeBackToMenu();
    Run(1);
    EXPECT_TRUE(Shows("button: gold_kit"));
}

TEST_F(Kits, TheFreeUnitsLotShowsWhatItsPatternAdds) {
    server.Visit([](backend::World& world) {
        // The gain is a fraction, and the lot shows it as a percentage: 0.05 becomes "+5%".
        world.options.Edit("TanksData").Edit("patterns").Edit(0).Set("damageGain", 0.05);
    });
    Take("--until menu");
    // The lot is loaded by itself under the hangar's camera with a label of its own, so the text
    // can be read without opening a page.
    Hangar().GuiCamera()->Owner().Load(
        "free: PlainButton, FreeVehicleDetailsPrefab bgSprite=face btn=self lblGain=label");
    EXPECT_EQ(Texts("free"), "+5%");
}
