#include "Customer.h"

using engine::Json;

namespace {

struct VideoRewards : Customer {
    /// The error code; 0 if the server accepts the video.
    std::int64_t Watch(const char* screen) {
        return caller.Post("/ads/watching/finished", {{"screen", screen}})["error"].IntegerOr(0);
    }
    void Order(const char* module, int secondsLeft) {
        const std::int64_t now = server.UnixTime() - 365 * 86'400;
        Give(fmt::format(R"({{"Rozar":{{"1":{{"awaitedModule":"{}","moduleReadyTime":{}}}}}}})", module,
                         now + secondsLeft));
    }
    std::string Money() {
        const Json profile = Profile();
        return fmt::format("{} {} {}", profile["Experience"].ToText(), profile["Silver"].ToText(),
                           profile["Gold"].ToText());
    }
    std::string Levels() { return Profile()["Rozar"]["1"]["moduleLevels"].ToText(); }
};

bool IsOfferedAfterBattle(const Json& profile) { return profile["Ads"]["afterBattleScreen"]["show"].AsBool(); }

TEST_F(VideoRewards, ABattlesExperienceAndSilverArePaidAgainOnceAndItsGoldNever) {
    EndDoubleExperience();
    EXPECT_TRUE(IsOfferedAfterBattle(caller.Save("{}", 1, 0)["data"]));
    EXPECT_EQ(Watch("afterBattle"), 9000);

    EXPECT_FALSE(IsOfferedAfterBattle(Fight({Item("Gold", 1)})["profileChanges"]));
    EXPECT_EQ(Watch("afterBattle"), 0);
    EXPECT_EQ(Money(), "0 5000 1");

    const std::vector<std::string> records{KILL, Item("Silver", 40), Item("Gold", 1)};
    EXPECT_TRUE(IsOfferedAfterBattle(Fight(records)["profileChanges"]));
    EXPECT_EQ(Money(), "25 5040 2");
    caller.Post("/ads/watching/canceled", {{"screen", "afterBattle"}});
    for (const std::int64_t error : {0, 9000}) EXPECT_EQ(Watch("afterBattle"), error);
    EXPECT_EQ(Money(), "50 5080 2");

    Fight(records);
    EXPECT_EQ(Watch("afterBattle"), 0);
    EXPECT_EQ(Money(), "100 5160 3");
}

TEST_F(VideoRewards, AModuleIsDeliveredInItsLastHalfHourAndOnceInTenMinutes) {
    EXPECT_EQ(Profile()["Ads"], Json());  // an account from before there were videos
    EXPECT_EQ(caller.Save("{}", 1, 0)["data"]["Ads"]["deliveryScreen"].ToText(), R"({"show":true,"timeToShow":1800})");

    EXPECT_EQ(Watch("delivery"), 9001);
    Order("Armor", 1830);
    EXPECT_EQ(Watch("delivery"), 9001);
    Wait(40);
    for (const std::int64_t error : {0, 9001}) EXPECT_EQ(Watch("delivery"), error);
    EXPECT_EQ(Profile()["Ads"]["deliveryScreen"]["show"], false) << "there is a pause";

    Order("Cannon", 1200);
    EXPECT_EQ(Watch("delivery"), 9003);
    const Json offer = caller.Post("/shop/installTank", {{"tankId", "1"}})["profileChanges"]["Ads"]["deliveryScreen"];
    EXPECT_EQ(offer["show"], true);
    EXPECT_NEAR(offer["timeToShow"].AsDouble(), 1200 - 600, 5) << "when the pause is over";
    EXPECT_EQ(Levels(), R"({"Reloader":0,"Armor":1,"Cannon":0,"Engine":0,"Tracks":0})");
    Wait(600);
    EXPECT_EQ(Watch("delivery"), 0);
    Order("Cannon", -5);  // it arrived while the video ran
    EXPECT_EQ(Watch("delivery"), 0);
    EXPECT_EQ(Levels(), R"({"Reloader":0,"Armor":1,"Cannon":2,"Engine":0,"Tracks":0})");
}

TEST_F(VideoRewards, ADaysExtraNeedsAVideoOnItsScreen) {
    Give(R"({"DailyBattleBonus":{"day":1,"isAvailable":true,"isAdsAvailable":true},"DailyBonusIsObtained":false})");
    const auto take = [&] {
        return caller.Post("/player/getDailyBattleBonus", {{"isAdsWatched", "1"}})["profileChanges"]["Silver"];
    };
    const Json usual = take();
    EXPECT_EQ(Watch("market"), 1000);
    EXPECT_EQ(take(), usual);
    EXPECT_EQ(Watch("dailyBattleBonus"), 0);
    const Json withExtra = take();
    EXPECT_GT(withExtra.AsInteger(), usual.AsInteger());
    EXPECT_EQ(take(), withExtra);
}

TEST_F(VideoRewards, AnAccountsFirstConversionReportIsKeptUpToFourKilobytes) {
    EXPECT_EQ(caller.Post("/appsflyer/conversion")["error"], 1000);
    for (const std::string& data : {std::string(5000, 'a'), std::string("b")})
        EXPECT_EQ(caller.Post("/appsflyer/conversion", {{"conversionData", data}})["status"], 1);
    server.Visit([&](backend::World& world) {
        const auto rows = world.database.Run("SELECT player, data FROM conversions");
        ASSERT_EQ(rows.size(), 1u);
        EXPECT_EQ(std::pair(rows[0].Number(0), rows[0].Text(1)), std::pair(playerId, std::string(4096, 'a')));
    });
}

}  // namespace
