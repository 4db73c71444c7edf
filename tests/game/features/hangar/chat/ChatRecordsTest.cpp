#include "game/features/hangar/chat/ChatRecords.h"

#include "game/features/hangar/chat/FriendMessageManager.h"
#include "game/features/social/friends/FriendsManager.h"
#include "game/features/social/friends/FriendsViews.h"
#include "game/state/catalogue/rewards/WeeklyAward.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/ProjectData.h"
#include "game/state/project/ProjectPresets.h"
#include "support/BareProfile.h"
#include "support/Fuzz.h"
#include "support/Game.h"

using namespace NV::Models;
using engine::Json;

namespace {

constexpr const char* ROOMS = R"({"ban": 5000000000, "messages": {"city": 3, "clan": {"name": "Owls", "code": "7"},
    "country": {"messages": [{"id": 9, "lastActiveTime": 10, "messageId": 4, "message": "Hi", "createTime": 20}, 5]}}})";
constexpr const char* PRIVATE_CHATS = R"({"requests": [{"id": 8, "requestId": 3, "clan": {"id": 1, "rank": "fighter"}}],
    "messages": {"2": {"id": 2, "messages": [{"messageId": 15, "message": "last", "senderId": 1},
                                             {"messageId": 11, "message": "first", "senderId": 2, "createTime": 6}]}}})";

struct UnseenPage : engine::Service, IFriendsPage {
    void ClearFriends() override {}
    void AddFriend(const Json&) override {}
    void RepositionFriends() override {}
};

/// "sender:text" of each message.
std::string LinesOf(const Room& room) {
    std::string lines;
    for (const auto& message : room.Messages) lines += message.Sender.NickName + ":" + message.Content + " ";
    return lines;
}

TEST(ChatRecords, ReadTheRoomsOfAnAnswerAndNoteTheirWriters) {
    Game game;
    game.Until("options");
    const Chat chat{JsonPrefs(ROOMS)};
    EXPECT_EQ(chat.Ban, 5'000'000'000);
    EXPECT_EQ(chat.Rooms.size(), 2u);
    EXPECT_EQ(chat.Rooms.at(ChatRoom::Clan)->Name, "Owls");
    const auto& messages = chat.Rooms.at(ChatRoom::Country)->Messages;
    EXPECT_EQ(messages.size(), 2u);
    EXPECT_EQ(messages.at(0).Sender.LastActivityTimestamp(), 20);

    const RequestToJoinClan request = ClansRoom(JsonPrefs(PRIVATE_CHATS)).ClanJoinRequests.at(0);
    EXPECT_EQ(std::pair(request.Id, request.Applicant.Id), std::pair(3, 8));
}

TEST(ChatRecords, TakeTheSendersOfPrivateChatsFromTheFriendsTable) {
    Game game;
    auto& page = game.services.Bind<UnseenPage>();
    game.Play("menu").Run(2);
    IFriendsPage::Current = &page;
    game.server.Script("/statistics/friends", backend::Fault::Amend(R"({"stats": [
        {"id": 1, "nickName": "Me", "status": 1}, {"id": 2, "nickName": "A", "status": 1},
        {"id": 3, "nickName": "B", "status": 0}, {"id": 4, "nickName": "C", "status": 1}]})"));
    FriendsManager::Instance->ForceUpdateFriends();
    game.Run(1);

    const FriendRoom room{JsonPrefs(PRIVATE_CHATS)};
    EXPECT_EQ(room.friendId, 2);
    EXPECT_EQ(LinesOf(room), "A:first Me:last ");
    const FriendsRoom overview{JsonPrefs(PRIVATE_CHATS)};
    EXPECT_EQ(LinesOf(overview), "A:last C:No messages yet ");
    EXPECT_EQ(overview.AddAsFriendRequests.at(0).Sender.Id, 8);
    EXPECT_EQ(FriendRoom(JsonPrefs(R"({"messages": {}})")).friendId, -1);
}

TEST(FriendMessageManager, AddsToWhatEarlierRunsHaveSeen) {
    Game game;
    game.Until("options");
    auto& preferences = engine::Preferences::Current();
    for (const auto& [before, after] : {std::pair{R"({"7":3,"2":1})", R"({"2":15,"7":3})"},
                                        {"[1]", R"({"2":15})"},
                                        {R"({"7":3,"x":1})", R"({"2":15})"}}) {
        preferences.SetString("LastMessagesId", before);
        FriendMessageManager manager;
        manager.UpdateListIdFriend(Room(JsonPrefs(ROOMS)));
        EXPECT_EQ(preferences.GetString("LastMessagesId"), before);
        manager.UpdateListIdFriend(FriendRoom(JsonPrefs(PRIVATE_CHATS)));
        EXPECT_EQ(preferences.GetString("LastMessagesId"), after);
    }
}

TEST(WeeklyAward, NeedsAPlaceButNoPrice) {
    EXPECT_FALSE(WeeklyAward(WeeklyAwardsArea::World, JsonPrefs(R"({"place": 1})")).Award);
    EXPECT_THROW(WeeklyAward(WeeklyAwardsArea::World, JsonPrefs(R"({"place": 0})")), std::invalid_argument);
}

}  // namespace

FUZZ(ChatRecords, Answer, ROOMS, PRIVATE_CHATS,
     R"({"id":1,"nickName":"A","score":5,"lastActiveTime":9,"isVip":true,"mail":"m","status":1,"clan":{"league":3}})") {
    Stage stage;
    BindBareProfile(stage);
    stage.services.Bind<ProjectPresets>();
    stage.Load("players: PlayerActivity, FriendsManager");
    const JsonPrefs prefs(Json::TryParse(input).value_or(Json()));
    ScoresFriend{prefs}.IsOnline();
    const auto records = std::tuple(Chat(prefs), ClansRoom(prefs), FriendsRoom(prefs), FriendRoom(prefs));
    EXPECT_LE(std::get<Chat>(records).Rooms.size(), 7u);
}
