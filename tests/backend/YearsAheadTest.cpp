#include "Customer.h"
#include "game/common/prices/Discounts.h"

using engine::Json;

namespace {

/// Days ahead of the account's first: some that follow the end of a cycle, and the last that clients can count.
struct YearsAhead : Customer, testing::WithParamInterface<int> {
    YearsAhead() {
        Give(R"({"Experience":90011,"CompletedTutorials":{"battleTutorial":true,"buyCamouflage":true},
                 "RewardState":{"battles":3}})");
        Start();
        // He has used up all that a day, a week and a calendar offer.
        Give(R"({"WheelOfFortune":{"attempts":0,"sector":0,"timeout":0},"DoubleExpTanks":[]})");
        for (int day = 0; day < 7; ++day) {
            server.SetDaysAhead(day);
            Start();
            caller.Post("/player/getDailyBattleBonus");
        }
        server.SetDaysAhead(GetParam());
        options = caller.LogIn()["options"];
        Start();
    }
    void Start() { profile = caller.Save("{}", 1, 0)["data"]; }

    Json options, profile;
};

}  // namespace

TEST_P(YearsAhead, EveryFeatureOffersSomethingAgain) {
    const std::int64_t now = server.UnixTime();
    for (const char* list : {"BankOffers", "VIPOffers", "TankOffers", "CrewOffers", "PatternOffers", "DecalOffers"})
        EXPECT_TRUE(Discounts::IsRunning(options["DiscountOfferItems"][list][0uz], now)) << list;
    EXPECT_GT(profile["FlashSale"]["lifetimeEnd"].AsInteger(), now);
    EXPECT_GT(options["TournamentAwards"]["endTime"].AsInteger(), now);
    for (const char* type : {"Newbie", "Pro"})
        for (const auto& [id, kit] : options["Kits"][type].Members())
            EXPECT_GT(kit["availableTo"].AsInteger(), now) << id;

    EXPECT_EQ(profile["Kits"]["Base"].Size(), 2u);
    for (const auto& [id, kit] : profile["Kits"]["Newbie"].Members()) EXPECT_EQ(kit["needToShow"], true) << id;
    EXPECT_EQ(profile["DailyBattleBonus"],
              Json::Parse(R"({"day":1,"missed":0,"isAvailable":true,"isAdsAvailable":true})"));
    EXPECT_GT(profile["DailyTasks"]["expirationTime"].AsInteger(), now);
    EXPECT_EQ(
        std::tuple(profile["DailyTasks"]["tasks"].Size(), profile["Quests"].Size(), profile["DoubleExpTanks"].Size()),
        std::tuple(3u, 3u, 1u));
    EXPECT_EQ(profile["WheelOfFortune"]["attempts"], 3);
    EXPECT_EQ(caller.Post("/gamble/wheel/roll")["status"], 1);
}

TEST_P(YearsAhead, AndOnceTheDateIsRightAgainNothingWaitsForThoseYears) {
    caller.Post("/player/getDailyBattleBonus");
    Give(R"({"WheelOfFortune":{"attempts":0,"sector":0,"timeout":0},"DoubleExpTanks":[]})");
    server.SetDaysAhead(7);
    options = caller.LogIn()["options"];
    Start();
    EXPECT_LE(options["TournamentAwards"]["endTime"].AsInteger(), server.UnixTime() + 7 * DAY);
    EXPECT_LE(profile["DailyTasks"]["expirationTime"].AsInteger(), server.UnixTime() + DAY);
    EXPECT_EQ(profile["DailyBattleBonus"]["isAvailable"], true);
    EXPECT_EQ(profile["DoubleExpTanks"].Size(), 1u);
    EXPECT_EQ(profile["WheelOfFortune"]["attempts"], 3);
}

INSTANTIATE_TEST_SUITE_P(Days, YearsAhead, testing::Values(28, 56, 364, 3640));
