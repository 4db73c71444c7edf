#include "Community.h"
#include "support/Guest.h"

using namespace backend;
using namespace testing;

namespace {

struct PlatoonsOfServer : Community {
    PlatoonsOfServer() { Earn(1, LEVEL_4); }

    void SetRules(std::string_view rules) {
        server.Visit([&](World& world) { world.options.Edit("Platoons").Merge(Json::Parse(rules)); });
    }
    static Json Found(BareClient& client) { return client.Post("/platoons/add/platoon", {{"roomName", "squad_77"}}); }
    static Json Do(BareClient& client, const std::string& action, std::int64_t id) {
        const std::string number = std::to_string(id);
        return client.Post("/platoons/player/" + action,
                           {{"playerId", number}, {"platoonId", number}, {"platoonIds", "[" + number + "]"}});
    }
    /// "1: 1 + 2 3" is platoon 1 with its owner and players, "none" an empty list, and "" no news.
    static std::string PlatoonIn(const Json& answer) {
        const Json platoons = answer["profileChanges"]["Platoons"];
        if (platoons.Size() == 0) return platoons.IsNull() ? "" : "none";
        return fmt::format("{}: {} + {}", platoons[0]["id"].ToText(), platoons[0]["player"]["id"].ToText(),
                           Column(platoons[0]["data"]["players"], "id"));
    }
    static Json Poll(BareClient& client) { return client.Post("/chat/getMessages"); }
    static int Code(Error error) { return int(error); }

    BareClient ann = Join(LEVEL_4), bob = Join(LEVEL_4), eve = Join(LEVEL_4);
};

TEST_F(PlatoonsOfServer, EachChangeIsToldOnceAndOnlyWhereAWindowListens) {
    EXPECT_EQ(PlatoonIn(Found(caller)), "1: 1 + ");
    for (int repeat = 0; repeat < 2; ++repeat) EXPECT_EQ(Do(caller, "add", 2)["status"], 1);
    EXPECT_EQ(PlatoonIn(ann.Post("/statistics/friends")), "");
    const Json news = Poll(ann);
    EXPECT_EQ(PlatoonIn(news), "none");
    EXPECT_EQ(Column(news["profileChanges"]["PlayerPlatoonData"]["platoonsInfo"], "playerNickname"), R"("Recruit1")");
    EXPECT_EQ(PlatoonIn(Poll(ann)), "");

    EXPECT_EQ(PlatoonIn(Do(ann, "accept/invite", 1)), "1: 1 + 2");
    EXPECT_EQ(PlatoonIn(caller.Post("/statistics/setScore")), "1: 1 + 2");
    for (BareClient* client : {&ann, &bob}) client->LogIn();
    EXPECT_EQ(PlatoonIn(Poll(ann)), "1: 1 + 2");
    EXPECT_EQ(PlatoonIn(Poll(bob)), "");

    EXPECT_EQ(PlatoonIn(Found(caller)), "2: 1 + ");
    EXPECT_EQ(PlatoonIn(Poll(ann)), "none");
    for (const char* action : {"leave", "reject/invite"}) EXPECT_EQ(Do(ann, action, 1)["status"], 1);
    EXPECT_EQ(PlatoonIn(caller.Post("/platoons/remove")), "none");
    EXPECT_EQ(PlatoonIn(Found(ann)), "3: 2 + ");
}

TEST_F(PlatoonsOfServer, CreatingNeedsTheSwitchTheLevelAndThePrice) {
    BareClient novice = Join();
    SetRules(R"({"playerLvl": 3})");
    EXPECT_EQ(Found(novice)["error"], Code(Error::CLAN_LOW_LEVEL_FOR_CREATE_CLAN));
    SetRules(R"({"price": {"value": 3000}})");
    EXPECT_EQ(Found(caller)["profileChanges"]["Silver"], 2000);
    EXPECT_EQ(Found(caller)["error"], Code(Error::SHOP_NOT_ENOUGH_MONEY));
    SetRules(R"({"isEnabled": false})");
    EXPECT_EQ(Found(ann)["status"], 0);
}

TEST_F(PlatoonsOfServer, OnlyTheOwnerInvitesKicksAndRemovesAndOnlyWhomHeMay) {
    Join();
    SetRules(R"({"playerLvl": 3})");
    Found(caller);
    Do(caller, "add", 2);
    Do(ann, "accept/invite", 1);
    for (const Json& answer : {Do(ann, "add", 3), Do(ann, "kick", 1), ann.Post("/platoons/remove"), Do(bob, "kick", 2)})
        EXPECT_EQ(answer["error"], Code(Error::CLAN_MEMBER_IS_NOT_COMMANDER));
    for (const int id : {1, 2, 5, 99}) EXPECT_EQ(Do(caller, "add", id)["status"], 0) << id;

    SetRules(R"({"isOnlyFriends": true})");
    EXPECT_EQ(Do(caller, "add", 3)["status"], 0);
    server.Visit([](World& world) { world.friendships.Set(1, 3, Friendship::Accepted); });
    EXPECT_EQ(Do(caller, "add", 3)["status"], 1);
    server.Visit([](World& world) { world.chats.AddToBlacklist(3, 1); });
    EXPECT_EQ(Do(caller, "add", 3)["status"], 0);

    Found(eve);
    Do(caller, "kick", 4);
    EXPECT_EQ(PlatoonIn(Poll(eve)), "");
    EXPECT_EQ(PlatoonIn(Do(caller, "kick", 2)), "1: 1 + ");
}

TEST_F(PlatoonsOfServer, AcceptingNeedsALiveInvitationAndAFreePlace) {
    Found(caller);
    EXPECT_EQ(Do(ann, "accept/invite", 1)["status"], 0);
    for (const int id : {2, 3}) Do(caller, "add", id);
    Do(bob, "reject/invite", 1);
    EXPECT_EQ(Do(bob, "accept/invite", 1)["status"], 0);
    Wait(62);
    EXPECT_EQ(Do(ann, "accept/invite", 1)["status"], 0);

    for (const int id : {2, 3, 4}) Do(caller, "add", id);
    Found(ann);
    EXPECT_EQ(PlatoonIn(Do(ann, "accept/invite", 1)), "1: 1 + 2");
    const engine::WebForm form{{"platoonId", "1"}};
    auto first = engine::SendWebRequest(bob.Signed("/platoons/player/accept/invite", form));
    auto second = engine::SendWebRequest(eve.Signed("/platoons/player/accept/invite", form));
    const auto statusOf = [&](auto task) { return Json::Parse(Await(std::move(task)).body)["status"].AsInteger(); };
    EXPECT_EQ(statusOf(std::move(first)) + statusOf(std::move(second)), 1);
}

TEST_F(PlatoonsOfServer, AMemberEntersTheMapsOfHisCaptainsLevel) {
    server.Visit([](World& world) { world.options.Edit("Maps").Edit(0).Set("mapLevel", 10); });
    const auto start = [&] { return ann.Post("/battle/start", {{"json", R"({"mapId":701,"tank":{"tankId":1}})"}}); };
    Earn(1, 100000);
    EXPECT_EQ(start()["status"], 0);
    Found(caller);
    Do(caller, "add", 2);
    Do(ann, "accept/invite", 1);
    EXPECT_EQ(start()["profileChanges"]["Fuel"], 9.0);
    EXPECT_EQ(Profile()["Fuel"].AsDouble(), 10);
}

TEST_F(PlatoonsOfServer, LastWhileAPlayerSendsRequestsOrSitsInARoom) {
    SetRules(R"({"lifetime": 30})");
    Found(caller);
    Guest member(*this, server);
    server.Visit([&](World& world) { world.platoons.Join(1, member.playerId); });
    Wait(20);
    Poll(caller);
    Wait(20);
    EXPECT_EQ(PlatoonIn(Poll(caller)), "");
    member.Create("any");
    Stage::Run(45);
    EXPECT_EQ(PlatoonIn(Poll(caller)), "");
    member.Leave();
    Wait(31);
    EXPECT_EQ(PlatoonIn(Poll(caller)), "none");
}

TEST_F(PlatoonsOfServer, GoOnWithoutWhoIsMissingForTwoMinutesAndEndWithTheirOwner) {
    Found(caller);
    server.Visit([](World& world) {
        for (const int player : {2, 3}) world.platoons.Join(1, player);
        for (const int player : {1, 2}) world.battles.Create(player, Json::Object());
    });
    const auto wait = [&](int seconds, std::initializer_list<BareClient*> present) {
        Wait(seconds);
        for (BareClient* client : present) Poll(*client);
    };
    for (BareClient* client : {&caller, &ann, &bob}) Poll(*client);
    wait(100, {&caller, &bob});
    EXPECT_EQ(PlatoonIn(Poll(caller)), "");
    wait(30, {&bob});
    EXPECT_EQ(PlatoonIn(Poll(caller)), "1: 1 + 3");
    wait(100, {&bob});
    wait(30, {});
    EXPECT_EQ(PlatoonIn(Poll(bob)), "none");
}

TEST_F(PlatoonsOfServer, AloneEnterTheirRoomAndNobodyWritesAnothersId) {
    Guest captain(*this, server), stranger(*this, server);
    server.Visit([&](World& world) { world.platoons.Create(captain.playerId); });
    for (const char* room : {"squad_1", "squad_2"}) EXPECT_THROW(stranger.Create(room), std::runtime_error);
    captain.Create("squad_1");
    EXPECT_THROW(stranger.Join("squad_1"), std::runtime_error);
    stranger.client.JoinRandomRoom();
    Stage::Run(0.5);
    EXPECT_FALSE(stranger.client.InRoom());

    const int captainId = int(captain.playerId);
    realtime::RoomOptions forged;
    forged.customRoomProperties = {{"spid", captainId}};
    stranger.Create("arena", forged);
    captain.Leave().Join("arena");
    const auto after = [&](Guest& writer, realtime::Value id) {
        writer.client.CurrentRoom()->SetCustomProperties({{"spid", std::move(id)}});
        Stage::Run(0.3);
        return realtime::ValueOr(stranger.client.CurrentRoom()->CustomProperties(), "spid", 0);
    };
    EXPECT_EQ(after(stranger, captainId), 0);
    EXPECT_EQ(after(captain, captainId), 0) << "his squad has no other member";
    const std::int64_t member = Guest(*this, server).playerId;
    server.Visit([&](World& world) { world.platoons.Join(1, member); });
    EXPECT_EQ(after(captain, captainId), captainId);
    EXPECT_EQ(after(stranger, {}), captainId);
    captain.Leave();
    EXPECT_EQ(after(stranger, "text"), 0);
}

TEST(PlatoonsOverRestarts, StayAndTheirIdsAreNotUsedAgain) {
    const TempFolder folder;
    const Stage stage;
    LocalServer(folder.path).Visit([](World& world) {
        for (const int owner : {1, 2}) world.platoons.Create(owner);
        world.platoons.Leave(2);
    });
    LocalServer(folder.path).Visit([](World& world) {
        world.platoons.Create(2);
        EXPECT_EQ(std::pair(world.platoons.Of(1).value().id, world.platoons.Of(2).value().id), std::pair(1L, 3L));
    });
}

}  // namespace
