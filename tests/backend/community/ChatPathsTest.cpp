#include "Community.h"

using namespace backend;
using namespace testing;

namespace {

/// The caller is player 1, the other player 2. Both have the levels for everything.
struct ChatOfServer : Community {
    static constexpr int VETERAN = 16'383'600;

    ChatOfServer() { Earn(1, VETERAN); }

    static Json Say(BareClient& client, std::string text, std::string room = "country") {
        return client.Post("/chat/setMessage", {{"room", std::move(room)}, {"message", std::move(text)}});
    }
    static Json About(BareClient& client, const std::string& path, int playerId, std::string text = {}) {
        return client.Post(path, {{"playerId", std::to_string(playerId)}, {"message", std::move(text)}});
    }
    static Json Room(BareClient& client, const std::string& kind = "country", const engine::WebForm& form = {}) {
        return client.Post("/chat/getMessages", form)["messages"][kind];
    }
    static std::string Texts(const Json& room) { return Column(room["messages"], "message"); }
    static Json Answer(BareClient& client, const std::string& verb, int requestId) {
        return client.Post("/player/" + verb + "ClanRequest", {{"requestId", std::to_string(requestId)}});
    }

    BareClient other = Join(VETERAN);
};

TEST_F(ChatOfServer, AllPlayersShareThePublicRoom) {
    EXPECT_EQ(Texts(Say(other, "  Hi ")["messages"]["country"]), R"("Hi")");
    const Json room = Room(caller);
    EXPECT_EQ(room["name"], "Marrowgate");
    EXPECT_EQ(room["code"], "xx");
    EXPECT_EQ(room["messages"][0]["nickName"], "Recruit2");
    EXPECT_EQ(Say(caller, "Hi", "city")["error"], 1000);
}

TEST_F(ChatOfServer, AnswersTheNewestHundredAndKeepsAThousand) {
    server.Visit([](World& world) {
        for (int count = 0; count < 1005; ++count) world.chats.Post("country ", {.sender = 2, .text = "a"});
        EXPECT_EQ(world.chats.Read("country ", 1, 0, 2000).size(), 1000u);
    });
    const Json messages = Room(caller)["messages"];
    ASSERT_EQ(messages.Size(), 100u);
    EXPECT_EQ(messages[0]["messageId"], 906);
    EXPECT_EQ(Column(Room(caller, "country", {{"country", "1003"}})["messages"], "messageId"), "1004 1005");
}

TEST_F(ChatOfServer, RefusesBadTextsFloodsAndLowLevels) {
    std::string cyrillic;
    for (int count = 0; count < 74; ++count) cyrillic += "я";
    for (const std::string& text : std::vector<std::string>{"", "  ", std::string(124, 'a'), cyrillic + "a", "a\xFF",
                                                            "a\nb", "a\u0085b", "a\u200Fb"})
        EXPECT_EQ(Say(caller, text)["error"], 1003) << text;
    for (const std::string& text : std::vector<std::string>{std::string(123, 'a'), cyrillic, "3", "4", "5"})
        EXPECT_EQ(Say(caller, text)["status"], 1) << text;
    EXPECT_EQ(Say(caller, "6")["error"], 1003);
    Wait(11);
    for (int attempt = 0; attempt < 2; ++attempt)
        caller.Post("/chat/setMessage", {{"room", "country"}, {"message", "again"}, {"requestNum", "7"}});
    EXPECT_EQ(Room(caller)["messages"].Size(), 6u);

    server.Visit([](World& world) { world.options.Edit("Chat").Set("minAccessLevel", 3); });
    BareClient novice = Join();
    EXPECT_EQ(Say(novice, "Hi")["error"], 1000);
    EXPECT_EQ(About(novice, "/player/chatComplaint", 1)["error"], 1000);
}

TEST_F(ChatOfServer, PrivateMessagesLastAsLongAsTheFriendship) {
    About(other, "/player/addFriend", 1);
    EXPECT_EQ(Column(caller.Post("/chat/getFriendsMessages")["requests"], "id"), "2");
    EXPECT_EQ(About(other, "/chat/setFriendMessage", 1, "early")["error"], 1000);
    About(caller, "/player/acceptFriend", 2);
    About(other, "/chat/setFriendMessage", 1, "one");
    EXPECT_EQ(Texts(About(caller, "/chat/setFriendMessage", 2, "two")["messages"]["2"]), R"("two" "one")");
    EXPECT_EQ(Texts(other.Post("/chat/getFriendsMessages")["messages"]["1"]), R"("two")");
    BareClient stranger = Join(VETERAN);
    EXPECT_EQ(About(stranger, "/chat/getFriendsMessages", 1)["messages"].Size(), 0u);

    About(caller, "/player/removeFriend", 2);
    About(caller, "/player/addFriend", 2);
    About(other, "/player/acceptFriend", 1);
    EXPECT_EQ(Texts(About(other, "/chat/getFriendsMessages", 1)["messages"]["1"]), "");
}

TEST_F(ChatOfServer, OnlyTheCommanderAnswersApplications) {
    BareClient third = Join(VETERAN), fourth = Join(VETERAN);
    server.Visit([](World& world) { world.clans.Create("Owls", "clan_1", 1); });
    for (BareClient* client : {&other, &third, &fourth}) client->Post("/player/addClanRequest", {{"clanId", "1"}});
    EXPECT_EQ(other.Post("/chat/getClanMessages")["error"], 4002);
    EXPECT_EQ(Answer(other, "approve", 1)["error"], 5008);
    EXPECT_EQ(Answer(caller, "approve", 1)["status"], 1);
    const Json room = other.Post("/chat/setClanMessage", {{"message", "Thanks"}});
    EXPECT_EQ(Texts(room), R"("Thanks")");
    EXPECT_FALSE(room.Has("requests"));
    EXPECT_EQ(Answer(other, "reject", 2)["error"], 5008);

    server.Visit([](World& world) { world.clans.Create("Bats", "clan_1", 3); });
    EXPECT_EQ(Answer(caller, "approve", 2)["error"], 5007);
    EXPECT_EQ(Answer(third, "approve", 3)["error"], 5008);
    server.Configure(Json::Parse(R"({"options": {"ClanSettings": {"maxMembers": 2}}})"));
    EXPECT_EQ(Answer(caller, "approve", 3)["error"], 5004);
    EXPECT_EQ(Column(caller.Post("/chat/getClanMessages")["requests"], "id"), "4");
    Answer(caller, "reject", 3);
    EXPECT_EQ(caller.Post("/chat/getClanMessages")["requests"].Size(), 0u);
}

TEST_F(ChatOfServer, AModeratorsBanIsToldAtTheLoginAndWithEachStoppedMessage) {
    EXPECT_EQ(About(caller, "/player/chatBan", 2)["error"], 1000);
    server.Configure(Json::Parse(R"({"moderators": [1]})"));
    EXPECT_EQ(caller.LogIn()["playerPrivilege"], 1);
    EXPECT_EQ(other.LogIn()["playerPrivilege"], 0);
    Say(caller, "Behave");
    EXPECT_EQ(Room(other)["messages"][0]["isModerator"], true);
    About(caller, "/player/chatBan", 2);
    const auto isTold = [&] { return other.Post("/chat/getMessages").Has("ban"); };
    EXPECT_FALSE(isTold());
    EXPECT_GT(Say(other, "Why")["ban"].AsInteger(), server.UnixTime() + 3590);
    other.LogIn();
    EXPECT_TRUE(isTold());
    EXPECT_FALSE(isTold());
    Wait(3601);
    Say(other, "Sorry");
    EXPECT_EQ(Texts(Room(caller)), R"("Behave" "Sorry")");

    server.SetDaysAhead(300);
    About(caller, "/player/chatBan", 2);
    server.SetDaysAhead(0);
    Say(other, "Back");
    EXPECT_EQ(Texts(Room(caller)), R"("Behave" "Sorry" "Back")") << "no ban lasts for 300 days";
}

TEST_F(ChatOfServer, AComplaintIsPrintedOnce) {
    for (int count = 0; count < 2; ++count) About(caller, "/player/chatComplaint", 2);
    EXPECT_EQ(Logged(R"(complaint: player 1 "Recruit1" about player 2 "Recruit2")"), 1);
}

TEST_F(ChatOfServer, ABlacklistHidesLinesAndRequestsUntilTheOwnerAsksForFriendship) {
    Say(other, "Boo");
    About(other, "/player/addFriend", 1);
    About(caller, "/chat/blacklist/add", 2);
    EXPECT_EQ(Texts(Room(caller)), "");
    EXPECT_EQ(caller.Post("/chat/getFriendsMessages")["requests"].Size(), 0u);
    AddAccounts(100);
    for (int playerId = 3; playerId < 102; ++playerId) About(caller, "/chat/blacklist/add", playerId);
    EXPECT_EQ(About(caller, "/chat/blacklist/add", 102)["error"], 1005);
    About(caller, "/player/addFriend", 2);
    EXPECT_EQ(Texts(Room(caller)), R"("Boo")");
}

}  // namespace
