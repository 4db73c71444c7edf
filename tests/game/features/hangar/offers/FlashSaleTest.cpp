#include "OnSale.h"

using engine::Json;
using testing::HasSubstr;

namespace {

struct FlashSale : OnSale {
    FlashSale() {
        const auto file = engine::ReadFile(engine::Resources::FindFolder() / "server/flash-sale.json");
        server.Configure(Json::Parse(file.value())["server"]);
    }

    bool HasNotice() { return Shows("btnFlashSaleBank"); }
};

}  // namespace

TEST_F(FlashSale, ItsNoticeOpensOnceAndLeadsToTheLotWhosePurchaseEndsIt) {
    Take("--until menu");
    EXPECT_THAT(Texts("flashSaleNotice"), HasSubstr("250|350|Ends in|23h 59min"));
    GUIPager::SetActivePage("Settings");
    EXPECT_FALSE(HasNotice());
    Take("--click btnBack --click btnFlashSaleClose");
    Leave();
    ComeBackToMenu();
    EXPECT_FALSE(HasNotice());

    Take("--click btnFlashSale --click btnFlashSaleBank --click novaru.250_gold --click btnStorePay --wait 3");
    EXPECT_EQ(Profile().Gold(), 5350);
    EXPECT_FALSE(Object("btnFlashSale").IsActive());
    EXPECT_EQ(preferences.GetInt("FlashSaleIsShowed", -1), 0);
}

TEST_F(FlashSale, BackClosesItsNoticeBeforeItAsksToQuit) {
    Take("--until menu --hold Escape 0.1");
    EXPECT_FALSE(HasNotice());
    EXPECT_EQ(Page(), "MainMenu");
    Take("--hold Escape 0.1");
    EXPECT_EQ(Page(), "QuitGame");
}

TEST_F(FlashSale, ItOutlastsOtherPurchasesButNotItsLotsOffer) {
    const std::int64_t start = server.UnixTime();
    SetSale(R"("BankOffers":[{"id":"novaru.25000_silver","price":{"value":35000,"currency":"Silver"},"endTime":$END}])",
            60);
    Take("--until menu --click btnFlashSaleClose --click btnPattern --click btnBodykit_2 --click btnRent --wait 1");
    Take("--click btnBack");
    EXPECT_TRUE(Object("btnFlashSale").IsActive());
    RunUntil([&] { return server.UnixTime() >= start + 62; });
    EXPECT_FALSE(Object("btnFlashSale").IsActive());
}

TEST_F(FlashSale, ItsNoticeGoesWithASaleThatEndsWhileTheComputerSleeps) {
    Take("--until menu");
    EXPECT_TRUE(HasNotice());
    Take("--sleep 90000 --wait 2");
    EXPECT_FALSE(HasNotice());
}

TEST_F(FlashSale, OneThatHasEndedOrNamesNoLotShowsNothing) {
    server.Configure(Json::Parse(R"({"sale":{"flash":false}})"));
    Take("--until menu");
    const double now = GameData::CorrectedCurrentTimeStamp().seconds;
    for (const auto& [id, end] : {std::pair{"moon", now + 99}, {"novaru.250_gold", now - 1}}) {
        Profile().flashSale = Json::Object({{"id", id}, {"lifetimeEnd", end}});
        Profile().ApplyProfileChanges(Json::Object({{"Gold", 1}}));
        EXPECT_FALSE(HasNotice() || Object("btnFlashSale").IsActive()) << id;
    }
}
