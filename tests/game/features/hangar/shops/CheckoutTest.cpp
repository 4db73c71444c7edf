#include "game/features/hangar/shops/Checkout.h"

#include "InShop.h"
#include "game/features/hangar/shops/boxes/HangarBuyingBox.h"
#include "game/features/loading/NovaruSplashScreen.h"
#include "game/features/loading/WaitingIndicatorBase.h"
#include "game/state/network/requests/INetworkProcessor.h"
#include "game/ui/buttons/ActivatedUpDownButton.h"
#include "game/ui/messagebox/MessageBox.h"

using backend::Fault;
using testing::Contains, testing::HasSubstr, testing::Not;

TEST_F(InShop, OrdersKeepTheHangarBusyAndTheButtonWaitingUntilEachIsAnswered) {
    Open();
    Take("--click btnVehicle_2");
    auto& checkout = Get<Checkout>();
    ActivatedUpDownButton& button = *MenuController::CurrentActionBox()->BtnBuy();
    server.Script("/shop/buyDecal", Fault::Delay(2));
    auto installation = checkout.Place({.path = "/shop/installTank", .fields = {{"tankId", 1}}, .button = &button});
    auto weapon =
        checkout.Place({.path = "/shop/buyDecal", .fields = {{"tankId", 1}, {"decalId", 1}}, .isQuiet = true});
    EXPECT_TRUE(checkout.IsBusy() && NovaruSplashScreen::Instance->WaitingIndicator()->IsShowed());
    EXPECT_FALSE(button.Activated());
    EXPECT_TRUE(Await(std::move(installation)));
    EXPECT_FALSE(NovaruSplashScreen::Instance->WaitingIndicator()->IsShowed());
    EXPECT_TRUE(button.Activated() && checkout.IsBusy());
    EXPECT_TRUE(Await(std::move(weapon)));
    EXPECT_FALSE(checkout.IsBusy());
}

namespace {

constexpr const char* TO_ARMOR = "--until menu --click btnArmory --click btnArmor";

struct Orders : InShop {
    void LoseAnswers(const char* path, int tries) { server.Script(path, Fault::Drop().Times(tries)); }
    int Tries() { return Get<Novaru::Core::Network::ServerSystem::INetworkProcessor>().DefaultRetryCount(); }
};

}  // namespace

TEST_F(Orders, WhoseAnswersAreAllLostEndAsIfTheyHadCome) {
    Open();
    LoseAnswers("/shop/buyTank", Tries());
    LoseAnswers("/shop/installTank", Tries());
    Take("--click btnVehicle_2 --click btnBuy --wait 40");
    EXPECT_EQ(Cell(2), "Scout|On duty");
    EXPECT_EQ(std::pair(Account()["CurrentTank"], Profile().Silver()), std::pair(engine::Json(2), 4'995'500));
    EXPECT_THAT(Read(), Not(Contains("button: okButton")));
}

TEST_F(Orders, OfALostConnectionShowWhatHasBecomeOfThemBeforeTheNextIsSold) {
    Take(TO_ARMOR);
    EXPECT_THAT(Box(), HasSubstr("BUY|450"));
    server.Script(backend::Traffic::ANY_PATH, Fault::Drop());
    Take("--click btnBuy --wait 60");
    EXPECT_THAT(Read(), Contains(HasSubstr("text: The server does not answer.")));

    server.ClearScript();
    Take("--click okButton --click btnBuy --wait 10");
    EXPECT_THAT(Read(), Contains(HasSubstr("text: The server's answer to your last purchase was lost.")));
    EXPECT_EQ(std::pair(Account()["Silver"], Profile().Silver()), std::pair(engine::Json(4'999'550), 4'999'550));
    Take("--click okButton");
    EXPECT_THAT(Box(), HasSubstr("BUY|1,350"));
}

TEST_F(Orders, WhoseHangarIsLeftAreLookedIntoBeforeTheNextIsSold) {
    Open();
    Take("--click btnVehicle_2");
    server.Script("/shop/buyTank", Fault::Delay(30).Times(1));
    Tap("btnBuy");
    Run(1);
    Leave();
    ComeBackToMenu();
    Take("--click btnShopWindow --click btnVehicle_2 --click btnBuy --wait 5");
    EXPECT_THAT(Read(), Contains(HasSubstr("text: The server's answer to your last purchase was lost.")));
    EXPECT_EQ(Account()["Silver"], 5'000'000);
    Take("--click okButton --click btnBuy --wait 5");
    EXPECT_EQ(Account()["Silver"], 4'995'500);
}

TEST_F(Orders, ThatCostNothingStopNoPurchaseWhenTheirHangarIsLeft) {
    Open();
    server.Script("/shop/buyDecal", Fault::Delay(30).Times(1));
    auto weapon = Get<Checkout>().Place({.path = "/shop/buyDecal", .fields = {{"tankId", 1}, {"decalId", 1}}});
    Run(1);
    Leave();
    ComeBackToMenu();
    Take("--click btnShopWindow --click btnVehicle_2 --click btnBuy --wait 5");
    EXPECT_EQ(std::pair(Account()["Silver"], Profile().Silver()), std::pair(engine::Json(4'995'500), 4'995'500));
}

TEST_F(Orders, AtAPriceThatHasChangedTakeNothingAndTheShopsShowTheNewOne) {
    Open();
    Take("--click btnVehicle_2");
    SetInCatalogue(2, "price", engine::Json::Parse(R"({"value":9000,"currency":"Silver"})"));
    Take("--click btnBuy --wait 10");
    EXPECT_THAT(Read(), Contains("text: The price has changed. You have paid nothing."));
    Take("--click okButton");
    RunUntil([] { return !HangarController::Instance; });
    Take("--until menu --click btnShopWindow --click btnVehicle_2");
    EXPECT_EQ(Box(), "Scout|Light infantry|BUY|9,000");
    EXPECT_EQ(Account()["Silver"], 5'000'000);
}

TEST_F(Orders, OnTheirWayWhileAnOfferEndsTakeNothing) {
    const std::int64_t end = server.UnixTime() + 120;
    server.Configure(engine::Json::Parse(fmt::format(
        R"({{"options":{{"DiscountOfferItems":{{"TankOffers":[{{"id":2,"discount":50,"endTime":{}}}]}}}}}})", end)));
    Open();
    Take("--click btnVehicle_2");
    EXPECT_THAT(Box(), HasSubstr("2,250"));
    RunUntil([&] { return server.UnixTime() >= end - 3; }, 200);
    server.Script("/shop/buyTank", Fault::Delay(4).Times(1));
    Take("--click btnBuy --wait 15");
    EXPECT_THAT(Read(), Contains("text: The price has changed. You have paid nothing."));
    Take("--click okButton");
    EXPECT_EQ(Box(), "Scout|Light infantry|BUY|4,500");
    EXPECT_EQ(Account()["Silver"], 5'000'000);
}

TEST_F(Orders, OfACrewWhoseOfferTheServerHasEndedTakeNothingAndThePageShowsTheFullPrice) {
    const auto offer = [this](const char* list) {
        server.Visit([&](backend::World& world) {
            world.options.Set("DiscountOfferItems", engine::Json::Object({{"CrewOffers", engine::Json::Parse(list)}}));
        });
    };
    offer(R"([{"id":2,"discount":50}])");
    Take("--until menu --click btnCrews --click btnCrew_2");
    offer("[]");
    Take("--click btnBuyCrew --wait 10");
    EXPECT_THAT(Read(), Contains("text: The price has changed. You have paid nothing."));
    Take("--click okButton");
    RunUntil([] { return !HangarController::Instance; });
    Take("--until menu --click btnCrews --click btnCrew_2 --click btnBuyCrew");
    EXPECT_THAT(Read(), Contains("crew: id=2 level=1"));
}

TEST_F(Orders, OfSuppliesAtAFormerPriceShowTheNewOneOnTheOpenPage) {
    Take("--until menu --click btnToBattle --click scnb_Marrowgate_1");
    const auto former = Texts(Find("Consumable_1"));
    server.Visit([](backend::World& world) {
        world.options.Edit("GameData").Edit("PricesMultipliers").Edit("groups").Edit(2).Set("multiplier", 5);
    });
    const engine::Json silver = Account()["Silver"];
    Take("--click btnBuy --wait 10 --click okButton --wait 1");
    EXPECT_EQ(Account()["Silver"], silver);
    EXPECT_NE(Texts(Find("Consumable_1")), former);
}

TEST_F(Orders, ToAServerThatFallsSilentKeepThePageBusyForSecondsNotForMinutes) {
    Take(TO_ARMOR);
    LoseAnswers("/shop/buyModule", Tries());
    server.Script("/player/save", Fault::Delay(10'000));
    for (int order = 0; order < 2; ++order) {
        Take("--click btnBuy");
        RunUntil(Novaru::MessageBox::MessageBox::IsShown, 30);
        EXPECT_THAT(Read(), Contains(HasSubstr("text: The server does not answer.")));
        Take("--click okButton");
    }
}

TEST_F(Orders, ThatAreRefusedSinceAnotherDeviceHasSpentTheMoneyShowWhatIsLeft) {
    Take(TO_ARMOR);
    server.Visit([](backend::World& world) {
        backend::Account account = world.accounts.FindById(1).value();
        account.profile.Set("Silver", 100);
        world.accounts.Store(account);
    });
    Take("--click btnBuy --wait 5");
    EXPECT_THAT(Read(), Contains(HasSubstr("text: You do not have enough money")));
    EXPECT_EQ(Profile().Silver(), 100);
}
