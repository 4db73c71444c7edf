#include "game/features/social/friends/FriendsManager.h"

#include "backend/World.h"
#include "game/common/exchange/messages/ScoreMessages.h"
#include "game/features/social/friends/FriendsViews.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/web/IWebPageManager.h"
#include "game/ui/messagebox/MessageBox.h"
#include "platform/Browser.h"
#include "support/BrowserTab.h"
#include "support/FakeNetwork.h"
#include "support/Game.h"

using backend::Fault;
using backend::Friendship;
using engine::Json;
using engine::On;
using Novaru::MessageBox::MessageBox;

namespace {

/// The hangar's side of the friends manager, and a social network on which "77" is a friend.
struct Surroundings : engine::Service, IFriendsPage, IFriendsChat, IChatBlacklist, IPlayerMenu {
    void ClearFriends() override { page += "|"; }
    void AddFriend(const Json& row) override { page += row["id"].ToText(); }
    void RepositionFriends() override { page += "."; }
    bool CheckRequest(int playerId) const override { return playerId == asking; }
    bool IsFriendsRoomShown() const override { return isInFriendsRoom; }
    bool IsBlacklisted(int playerId) const override { return playerId == 4; }
    void SetMenuItemShown(std::string_view name, bool isShown) override { menu += isShown ? name : "-"; }

    std::string page, menu;
    int asking = 0;
    bool isInFriendsRoom = false;
};

/// Player 1 in the main menu, on a server with the players 2 to 4.
struct FriendsList : testing::Test, Game {
    using Game::Run;

    FriendsList() {
        server.Visit([](backend::World& world) {
            for (const char* device : {"2", "3", "4"}) world.accounts.Create(device);
        });
        Run(2);
        IFriendsPage::Current = &around;
        IFriendsChat::Current = &around;
        IChatBlacklist::Current = &around;
    }
    void IsAskedBy(int id) {
        server.Visit([id](backend::World& world) { world.friendships.Set(id, 1, Friendship::Pending); });
    }
    void AnswerRefreshWith(std::string_view answer) {
        server.Script("/statistics/friends", Fault::Amend(answer).Times(1));
        friends.ForceUpdateFriends();
        Run(1);
    }
    void Note(engine::Task<bool> isAccepted, const char* word, const char* otherwise = "") {
        [](engine::Task<bool> isAccepted, std::reference_wrapper<std::string> heard, std::string word,
           std::string otherwise) -> engine::Flow {
            heard.get() += co_await isAccepted ? word : otherwise;
        }(std::move(isAccepted), heard, word, otherwise);
    }
    static std::string Message() { return MessageBox::IsShown() ? MessageBox::Instance->Data().text : ""; }

    Surroundings& around = services.Bind<Surroundings>();
    FriendsManager& friends = Veteran().Play("menu").Get<FriendsManager>();
    std::string heard;
};

TEST_F(FriendsList, AsksAPlayerAndRefillsThePage) {
    const auto& ready = Heard<Novaru::Global::Messages::FriendsScoresHighlightedItemsReadyMessage>();
    Note(friends.AddToFriends({.Id = 1}), "self");
    Note(friends.AddToFriends({.Id = 2, .NickName = "^CFF0000FFRed"}), "sent", "failed");
    Run(1);
    EXPECT_EQ(heard, "sent");
    EXPECT_EQ(around.page, "|1.") << "who was only asked is no friend yet";
    EXPECT_EQ(ready.size(), 1u);
    EXPECT_TRUE(friends.Friends().at(2).Is(NV::Models::FriendStatus::STATUS_PENDING));
    EXPECT_FALSE(friends.CheckIfAlreadyFriends(2));
    EXPECT_TRUE(Message().contains(ui::WithoutCodes("^CFF0000FFRed"))) << Message();
    EXPECT_FALSE(server.Received("/player/addFriend").at(0).Form().Find("social"));
}

TEST_F(FriendsList, AcceptsARequestOfTheChatThoughARefreshFollows) {
    IsAskedBy(around.asking = 2);
    Note(friends.AddToFriends({.Id = 2, .NickName = "Kestrel"}), "done");
    friends.ForceUpdateFriends();
    EXPECT_EQ(heard, "done");
    Run(1);
    EXPECT_TRUE(friends.CheckIfAlreadyFriends(2));
    EXPECT_EQ(server.Count("/player/addFriend"), 0);
    EXPECT_EQ(Message(), "You and Kestrel are now friends.");

    engine::Preferences::Current().SetInt("ChatWith2(Recruit2)", 5);
    Note(friends.RemoveFromFriends(2), " removed");
    Run(1);
    EXPECT_EQ(heard, "done removed");
    EXPECT_FALSE(friends.Friends().contains(2) || engine::Preferences::Current().HasKey("ChatWith2(Recruit2)"));
}

TEST_F(FriendsList, SendsTwoQuickActionsAndAppliesTheLastListThatArrives) {
    for (const int id : {2, 3, 4}) IsAskedBy(id);
    Note(friends.AcceptFriendshipRequest(2), "a");
    Note(friends.AcceptFriendshipRequest(3), "b");
    Run(1);
    EXPECT_EQ(std::exchange(around.page, ""), "|123.");

    Note(friends.AcceptFriendshipRequest(4), "c");
    Note(friends.DeclineFriendshipRequest(99), "?", "!");
    RunUntil([&] { return heard.contains('!'); });
    Run(1);
    EXPECT_EQ(around.page, "|1234.");
    EXPECT_EQ(heard, "abc!");
    EXPECT_TRUE(Logged("Can't reject request to add as friend. Error: INTERNAL_INVALID_PARAMETERS"));
}

TEST_F(FriendsList, SaysThatAnActionHasFailed) {
    Note(friends.AddToFriends({.Id = 99}), "sent", "failed");
    RunUntil(MessageBox::IsShown);
    EXPECT_EQ(heard, "failed");
    EXPECT_TRUE(Message().starts_with("The friend request could not be sent: a friends list is full"));
    Take("--click okButton");
    Note(friends.RemoveFromFriends(99), "removed");
    RunUntil(MessageBox::IsShown);
    EXPECT_EQ(heard, "failed");
    EXPECT_TRUE(Message().starts_with("The friend could not be removed")) << Message();
}

TEST_F(FriendsList, SkipsBadRowsAndKeepsItsTableOnABadAnswerOrWithoutAPage) {
    AnswerRefreshWith(R"({"stats": [{"id": 5, "status": 1}, 7, null, {"id": 5, "status": 2}, {"id": "6"}]})");
    EXPECT_EQ(around.page, "|5.");
    AnswerRefreshWith(R"({"status": 2})");
    IFriendsPage::Current = nullptr;
    AnswerRefreshWith("{}");
    EXPECT_TRUE(friends.CheckIfAlreadyFriends(5));
    EXPECT_EQ(friends.Friends().size(), 2u);
}

TEST_F(FriendsList, RefreshesOncePerIntervalAndAfterEachSocialLogin) {
    friends.ForceUpdateFriends();
    Run(1);
    const int before = server.Count("/statistics/friends");
    friends.UpdateFriends();
    Run(1);
    EXPECT_EQ(server.Count("/statistics/friends"), before);

    FakeNetwork network;
    network.BecomeCurrent();
    network.friendIds = {"77"};
    SocialSettings::LoginSucceed->Raise();
    Run(1);
    EXPECT_EQ(server.Count("/statistics/friends"), before + 1);
    const auto request = server.Received("/statistics/friends").back();
    EXPECT_EQ(request.Field("friends") + request.Field("social"), R"(["77"]vkontakte)");
}

TEST_F(FriendsList, OffersMenuItemsOnlyForOtherPlayersWhoCanBeAsked) {
    friends.socialFriendsUids = {{"77"}};
    const auto menuFor = [&](const NV::Models::Player& player) {
        friends.IsAlreadyFriends(player, around);
        return std::exchange(around.menu, "");
    };
    EXPECT_EQ(menuFor({.Id = 2}), "AddRemoveFriendsSendMessage");
    EXPECT_EQ(menuFor({.Id = 1}) + menuFor({.Id = 4}) + menuFor({.Id = 2, .Social = {{.Uid = "77"}}}), "------");
    around.isInFriendsRoom = true;
    EXPECT_EQ(menuFor({.Id = 2}), "AddRemoveFriends-");
}

TEST_F(FriendsList, PretendsToAskABotAndSometimesFails) {
    for (int bot = 0; bot < 200; ++bot) Note(friends.AddToFriendsFake("Bot"), "+", "-");
    Run(0.45);
    EXPECT_EQ(heard, "");
    Run(0.6);
    EXPECT_EQ(heard.size(), 200u);
    EXPECT_NEAR(double(std::ranges::count(heard, '-')), 20, 17);
    EXPECT_EQ(server.Count("/player/addFriend"), 0);
}

TEST_F(FriendsList, ClanOfTheWebPageReachesTheRunningGame) {
    std::string address;
    Get<platform::Browser>().onOpen.Add(On([&](const std::string& opened) { address = opened; }));
    Get<IWebPageManager>().OpenClansWebPage();
    RunUntil([&] { return !address.empty(); });
    BrowserTab tab(*this);
    tab.Open(address);
    for (const char* action : {"found", "leave"}) {
        ASSERT_EQ(tab.Submit({{"action", action}, {"name", "Owls"}, {"emblem", "clan_1"}}).status, 200);
        Get<ProfileInfo>().SaveToServer();
        Run(2);
        const auto& clan = Get<ProfileInfo>().Clan();
        heard += clan ? clan->Name : "none";
    }
    EXPECT_EQ(heard, "Owlsnone");
}

}  // namespace
