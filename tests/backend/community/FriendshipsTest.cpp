#include "Community.h"

using namespace backend;

namespace {

struct FriendsOfServer : Community {
    static Json Do(BareClient& client, const std::string& action, std::int64_t id) {
        return client.Post("/player/" + action + "Friend", {{"playerId", std::to_string(id)}});
    }
    /// The ids, then their states: "2 1 / 0 1".
    static std::string ListOf(BareClient& client) {
        const Json rows =
            client.Post("/statistics/friends", {{"friends", R"(["1","2"])"}, {"social", "mail"}})["stats"];
        return Column(rows, "id") + " / " + Column(rows, "status");
    }

    BareClient other = Join(100);
};

TEST_F(FriendsOfServer, AreAskedDeclinedAskedAgainAcceptedAndRemoved) {
    const std::tuple<BareClient*, const char*, const char*, const char*> STEPS[] = {
        {&caller, "add", "2 1 / 0 1", "2 / 1"},     {&other, "decline", "2 1 / 2 1", "2 / 1"},
        {&caller, "add", "2 1 / 0 1", "2 / 1"},     {&other, "accept", "2 1 / 1 1", "2 1 / 1 1"},
        {&caller, "add", "2 1 / 1 1", "2 1 / 1 1"}, {&other, "remove", "1 / 1", "2 / 1"},
        {&other, "add", "1 / 1", "2 1 / 1 0"},      {&caller, "add", "2 1 / 1 1", "2 1 / 1 1"}};
    for (const auto& [who, action, own, others] : STEPS) {
        EXPECT_TRUE(Do(*who, action, who == &caller ? 2 : 1)["stats"].IsArray()) << action;
        EXPECT_EQ(ListOf(caller), own) << action;
        EXPECT_EQ(ListOf(other), others) << action;
    }
}

TEST_F(FriendsOfServer, AreMadeOnlyByThePlayerWhoWasAsked) {
    BareClient third = Join();
    Do(caller, "add", 2);
    for (const auto& [who, action, id] : {std::tuple{&caller, "accept", 2},
                                          {&caller, "decline", 2},
                                          {&third, "accept", 1},
                                          {&caller, "add", 1},
                                          {&caller, "add", 99}})
        EXPECT_EQ(Do(*who, action, id)["error"], 1000) << action << id;
    EXPECT_EQ(ListOf(caller), "2 1 / 0 1");
}

TEST_F(FriendsOfServer, AreAtMostAHundredWithTwentyOpenRequests) {
    AddAccounts(100);
    for (int id = 3; id < 23; ++id) ASSERT_EQ(Do(caller, "add", id)["status"], 1);
    EXPECT_EQ(Do(caller, "add", 2)["status"], 0);

    Do(other, "add", 1);
    server.Visit([](World& world) {
        for (int id = 3; id < 103; ++id) world.friendships.Set(2, id, Friendship::Accepted);
    });
    EXPECT_EQ(Do(caller, "accept", 2)["status"], 0) << "the asking player's list is full";
    Do(other, "remove", 3);
    EXPECT_EQ(Do(caller, "accept", 2)["status"], 1);
}

TEST_F(FriendsOfServer, ReadAProfileWithNumbersOnly) {
    Give(R"({"Experience": 900, "VipExpiration": 4000000000,
             "OverallBattleStatisticsJson": "{\"BattlesCount\":7,\"TotalFrags\":\"^Cfake\",\"Secret\":1}"})");
    Wait(500);
    caller.Post("/statistics/friends");
    const std::int64_t lastRequest = server.UnixTime();
    Wait(500);
    Do(other, "add", 1);
    EXPECT_EQ(other.Post("/player/info", {{"playerId", "1"}})["player"].ToText(),
              fmt::format(R"({{"id":1,"nickName":"Recruit1","score":900,"lastActiveTime":{},"isVip":true,)"
                          R"("experience":900,"tanks":[1],"isFriend":false,"battleStats":{{"battlesCount":7}}}})",
                          lastRequest));
    Do(caller, "accept", 2);
    EXPECT_EQ(other.Post("/player/info", {{"playerId", "1"}})["player"]["isFriend"], true);
}

}  // namespace
