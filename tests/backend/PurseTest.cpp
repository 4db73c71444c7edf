#include "Customer.h"

using engine::Json;

namespace {

constexpr const char* BUY = "/shop/buyConsumable";

struct Purse : Customer {
    Json Buy(int id) { return caller.Post(BUY, {{"consumableId", std::to_string(id)}}); }
    /// The corrections that a save is answered with.
    Json Save(std::string data) {
        if (savedAt == 0) caller.Save("{}", ++savedAt, 0);
        ++savedAt;
        return caller.Post("/player/save", BareClient::SaveForm(data, savedAt, savedAt - 1))["profileChanges"];
    }
    int savedAt = 0;
};

TEST_F(Purse, ASaveFormedBeforeAPurchaseIsCorrectedAndUndoesNothing) {
    const std::string before = R"({"Gold":0,"Silver":5000,"Fuel":10,"DoubleExpTanks":[1]})";
    EXPECT_TRUE(Save(before).IsNull());
    EXPECT_EQ(Buy(1)["profileChanges"].ToText(), R"({"Silver":4700,"Consumables":{"1":{"id":1,"count":5}}})");
    const Json corrections = Save(before);
    EXPECT_EQ(corrections["Silver"], 4700);
    for (const char* bought : {"Rozar", "Crews", "Consumables"})
        EXPECT_EQ(corrections[bought], Profile()[bought]) << "the money may have gone there";

    const Json changes = Save(R"({"Gold":99,"Silver":4700,"Fuel":12,"DoubleExpTanks":[1,2]})");
    EXPECT_EQ(std::tuple(changes["Gold"], changes["Fuel"].AsDouble(), changes["DoubleExpTanks"].ToText()),
              std::tuple(Json(0), 10.0, "[1]"));
    EXPECT_TRUE(changes.Has("LastVisit"));
}

TEST_F(Purse, TimeBringsFuelAndDoubleExperienceButNeverTwice) {
    Save("{}");
    Give(R"({"Fuel":2,"DoubleExpTanks":[]})");
    Wait(600);
    EXPECT_NEAR(Save("{}")["Fuel"].AsDouble(), 4, 0.2);

    server.SetDaysAhead(1);
    const Json changes = Save("{}");
    EXPECT_EQ(std::pair(changes["Fuel"].AsDouble(), changes["DoubleExpTanks"].ToText()),
              std::pair(10.0, std::string("[1]")));
    EXPECT_EQ(changes["NextDayServerTime"], (server.UnixTime() / 86'400 + 1) * 86'400);

    Give(R"({"Fuel":2,"DoubleExpTanks":[]})");
    server.SetDaysAhead(0);
    EXPECT_NEAR(Save("{}")["Fuel"].AsDouble(), 2, 0.2);
    server.SetDaysAhead(1);
    Save("{}");
    EXPECT_EQ(Profile()["DoubleExpTanks"].Size(), 0u);
}

TEST_F(Purse, AfterADateThatWasFarAheadFuelComesBackWithinTheTimeOfAFullTank) {
    server.SetDaysAhead(300);
    Save("{}");
    Give(R"({"Fuel":2})");
    server.SetDaysAhead(0);
    EXPECT_NEAR(Save("{}")["Fuel"].AsDouble(), 2, 0.2);
    Wait(10 * 300 + 600);
    EXPECT_NEAR(Save("{}")["Fuel"].AsDouble(), 4, 0.2);
}

TEST_F(Purse, ARetriedRequestGetsItsFirstAnswerAndIsPaidForOnce) {
    const Json first = caller.Post(BUY, {{"consumableId", "1"}, {"requestNum", "7"}});
    EXPECT_EQ(caller.Post(BUY, {{"consumableId", "1"}, {"requestNum", "7"}, {"requestNum", "8"}}), first);
    EXPECT_EQ(Profile()["Silver"], 4700);

    caller.LogIn();  // a new run counts from the start again
    caller.Post(BUY, {{"consumableId", "1"}, {"requestNum", "7"}});
    EXPECT_EQ(Profile()["Silver"], 4400);
}

TEST_F(Purse, ConsumablesCostWhatTheClientShowsAndSomeAreNotForEverybody) {
    EXPECT_EQ(Buy(4)["error"], 3000);
    EXPECT_EQ(Buy(77)["error"], 12001);
    Give(R"({"Gold":100,"Experience":50000})");
    EXPECT_EQ(Buy(9)["error"], 12002);
    Give(R"({"VipExpiration":2140000000})");
    EXPECT_EQ(Buy(9)["profileChanges"]["Gold"], 60);

    server.Visit([](backend::World& world) {
        world.options.Edit("TanksData").Edit("consumables").Edit(0).Set("isHidden", true);
    });
    EXPECT_EQ(Buy(1)["error"], 12001);
}

}  // namespace
