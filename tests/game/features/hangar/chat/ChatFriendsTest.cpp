#include "InChat.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"

using namespace testing;
using backend::Chats;

namespace {

struct FriendsChat : InChat {
    static void Ask(World& world, int playerId) { world.friendships.Set(playerId, 1, backend::Friendship::Pending); }
    static bool IsUnread() { return Window().PageOf(ChatRoom::Friends)->Owner().Below("newMark")->IsActive(); }
};

TEST_F(FriendsChat, ARequestIsAcceptedAndTheFriendsWriteInPrivate) {
    Start([](World& world) { Ask(world, 2); });
    EXPECT_EQ(Badge("btnChat/badge"), 1);
    EXPECT_EQ(Badge("btnFriends/badge"), 1);
    EXPECT_TRUE(Find("btnPullPanel").Below("indicator")->IsActive());
    EXPECT_TRUE(preferences.HasKey("RequestFromID2"));
    Take("--click btnFriends --click btnAccept --click okButton");
    EXPECT_FALSE(preferences.HasKey("RequestFromID2"));
    for (const char* text : {"one", "two"}) Post(Chats::RoomOfPair(1, 2), 2, text);

    Take("--click btnFriendLine");
    EXPECT_THAT(Read(), IsSupersetOf({"text: Loading…", "text: Recruit2"}));
    Take("--wait 5 --click chatInput --type secret --click btnSend");
    EXPECT_THAT(Texts(ChatRoom::Friend), ElementsAre("one", "two", "secret"));
    EXPECT_EQ(Logged("secret"), 0);

    Take("--click btnBack --wait 5");
    EXPECT_EQ(Window().OpenRoom(), ChatRoom::Friends);
    EXPECT_THAT(Read(), IsSupersetOf({"text: Friends", "text: secret"}));
    EXPECT_FALSE(IsUnread());
    EXPECT_EQ(Badge("btnFriends/badge"), -10);
}

TEST_F(FriendsChat, AnUnreadMessageIsMarkedUntilAllIsRead) {
    Start([](World& world) { Befriend(world, 2); });
    Take("--click btnFriends --click btnReadAll");
    EXPECT_FALSE(IsUnread());
    Post(Chats::RoomOfPair(1, 2), 2, "Psst");
    Run(POLL);
    EXPECT_TRUE(IsUnread());
    EXPECT_EQ(Badge("Friends/requests"), NumericIndicator::ATTENTION);

    server.Visit([](World& world) { Ask(world, 3); });
    Run(POLL);
    EXPECT_EQ(Badge("Friends/requests"), 1);
    Take("--click btnDecline --click okButton --click btnReadAll");
    EXPECT_TRUE(preferences.HasKey("ChatWith2(Recruit2)"));
    EXPECT_EQ(Badge("btnChat/badge"), -10);

    Post(Chats::RoomOfPair(1, 2), 2, "Psst");
    Run(POLL);
    EXPECT_TRUE(IsUnread());
}

TEST_F(FriendsChat, WhoAnswersARequestAsAnotherComesAnswersNobodyElse) {
    Start([](World& world) { Ask(world, 2); });
    Take("--click btnFriends --wait 1");
    const auto lines = [] { return Window().PageOf(ChatRoom::Friends)->Lines(); };
    const engine::Ref<ChatItem> first = lines().front();
    engine::Input& input = engine::Input::Current();
    input.ReportMouse(engine::Screen::Current().ToPixels(ui::RectOf(*first->Owner().Below("btnAccept")).Middle()));
    Run(POLL);
    EXPECT_TRUE(first) << "an answer that brings nothing new leaves his click alone";
    server.Visit([](World& world) { Ask(world, 3); });
    RunUntil([&] { return lines().size() == 2; }, POLL);
    const auto answersAfter = [&](double pause) {
        Run(pause);
        for (const bool isHeld : {true, false}) input.ReportKey(engine::Key::MouseLeft, isHeld);
        Run(.2);
        return server.Count("/player/acceptFriend");
    };
    EXPECT_EQ(answersAfter(.1), 0);
    EXPECT_EQ(answersAfter(.5), 1);
}

TEST_F(FriendsChat, APressAMenuAndTheScrollPositionSurviveAnAnswer) {
    Start([](World& world) {
        for (int count = 0; count < 20; ++count)
            Ask(world, int(world.accounts.Create(fmt::format("d{}", count)).playerId));
    });
    Take("--click btnFriends");
    List().SetValue(.1f);
    Take("--click btnSender");
    const float value = List().Value();
    Run(POLL);
    EXPECT_THAT(Read(), Contains("button: ProfileInfoButton"));
    EXPECT_EQ(List().Value(), value);

    auto& interface = Get<ui::Interface>();
    List().SetValue(.1f);
    const engine::SceneObject& line = Window().PageOf(ChatRoom::Friends)->Lines().at(15)->Owner();
    Press(0, ui::RectOf(*line.Below("btnAccept")).Middle());
    Run(POLL);
    ChatManager::Instance->LoadChatMessages();  // its answer replaces the line before the acceptance is answered
    interface.Release(0);
    RunUntil(IsBoxShown);
    EXPECT_THAT(Read(), Contains(HasSubstr("are now friends")));
    EXPECT_EQ(List().Value(), .1f);
}

TEST_F(FriendsChat, APrivatePageIgnoresAnswersThatWereNotAskedForIt) {
    Start([](World& world) { Befriend(world, 2); });
    for (const char* text : {"one", "two"}) Post(Chats::RoomOfPair(1, 2), 2, text);
    Take("--click btnLeaders --click Player_2");
    ChatManager::Instance->LoadChatMessages();
    Hangar().Owner().Below<ui::TouchItem>("playerMenuBehaviour/SendMessage").Click();
    Run(POLL);
    EXPECT_EQ(Page(), "Chat");
    EXPECT_THAT(Texts(ChatRoom::Friend), ElementsAre("one", "two"));
}

TEST_F(FriendsChat, BlockingAFriendEndsTheFriendship) {
    Start([](World& world) { Befriend(world, 2); });
    Take("--click btnFriends --click btnReadAll --click btnSender --click Blacklist --click btnYes --click okButton");
    EXPECT_FALSE(preferences.HasKey("ChatWith2(Recruit2)"));
    Take("--click btnFriends");
    EXPECT_THAT(Read(), Contains(HasSubstr("No friends yet")));
}

TEST_F(FriendsChat, AMessageOfAnEarlierDayTellsItsDate) {
    constexpr std::int64_t LONG_AGO = 1'700'000'000;
    Start([](World& world) {
        Befriend(world, 2);
        world.chats.Post(Chats::RoomOfPair(1, 2), {0, 2, "See you tonight?", LONG_AGO});
    });
    const std::int64_t justNow = server.UnixTime();
    Post(COUNTRY, 3, "Hi");
    const auto shown = [](std::int64_t time, const char* pattern) {
        return "text: " + engine::FormatDate(engine::ToLocal(engine::UtcTime(std::chrono::seconds(time))), pattern);
    };
    Take("--click btnFriends --wait 6");
    EXPECT_THAT(Read(), Contains(shown(LONG_AGO, "yyyy-MM-dd HH:mm")));
    Take("--click Country");
    EXPECT_THAT(Read(), Contains(shown(justNow, "HH:mm")));
}

TEST_F(FriendsChat, WhatAClanHasWrittenIsThereAfterTheStart) {
    Start([](World& world) {
        const std::int64_t clan = world.clans.Create("Owls", "clan_1", 2);
        world.clans.AddMember(clan, 1);
        world.chats.Post(Chats::RoomOfClan(clan), {.sender = 2, .text = "Hoot"});
    });
    EXPECT_THAT(Texts(ChatRoom::Clan), ElementsAre("Hoot"));
}

TEST_F(FriendsChat, ACommandersWordsAppearAlsoWhileHisMouseRestsOnAnApplication) {
    Start([](World& world) {
        world.clans.Create("Owls", "clan_1", 1);
        world.clans.AddApplication(2, 1, 0);
    });
    Open();
    Take("--click Clan --wait 6");
    const auto& accept = *Window().PageOf(ChatRoom::Clan)->Owner().Below("btnAccept");
    engine::Input& input = engine::Input::Current();
    input.ReportMouse(engine::Screen::Current().ToPixels(ui::RectOf(accept).Middle()));
    Run(POLL);
    Get<ui::Interface>().Type("Hoot");
    for (const bool isHeld : {true, false}) input.ReportKey(engine::Key::Return, isHeld);
    Run(1);
    EXPECT_THAT(Texts(ChatRoom::Clan), Contains("Hoot"));
}

TEST_F(FriendsChat, ACommanderAcceptsNobodyWhomAMessageHasPushedUnderHisMouse) {
    Start([](World& world) {
        world.clans.Create("Owls", "clan_1", 1);
        for (const int playerId : {2, 3}) world.clans.AddApplication(playerId, 1, 0);
    });
    Open();
    Take("--click Clan --wait 6");
    const auto lines = [] { return Window().PageOf(ChatRoom::Clan)->Lines(); };
    const glm::vec2 place = ui::RectOf(*lines().front()->Owner().Below("btnAccept")).Middle();
    engine::Input& input = engine::Input::Current();
    input.ReportMouse(engine::Screen::Current().ToPixels(place));
    Run(POLL);
    Post(Chats::RoomOfClan(1), 1, "Hoot");
    RunUntil([&] { return lines().size() == 3; }, POLL);
    for (const bool isHeld : {true, false}) input.ReportKey(engine::Key::MouseLeft, isHeld);
    Run(1);
    EXPECT_EQ(server.Count("/player/approveClanRequest"), 0);
    Take("--hold Mouse0 0.1");
    EXPECT_EQ(server.Count("/player/approveClanRequest"), 1) << "now he has seen who lies there";
}

TEST_F(FriendsChat, ACommanderAnswersApplicationsInTheClansRoom) {
    Start();
    Open();
    Take("--click Clan");
    EXPECT_THAT(Read(), AllOf(Contains("button: btnFindClan"), Not(Contains("button: chatInput"))));

    server.Visit([](World& world) {
        world.clans.Create("Owls", "clan_1", 1);
        for (const int playerId : {2, 3}) world.clans.AddApplication(playerId, 1, 0);
    });
    Profile().SetClan(NV::Models::Clan::Create(JsonPrefs(engine::Json::Parse(R"({"id": 1, "name": "Owls"})"))));
    Take("--wait 6 --click Clan --click chatInput --type Hoot --click btnSend");
    EXPECT_THAT(Texts(ChatRoom::Clan), ElementsAre("?", "?", "Hoot"));
    EXPECT_EQ(Badge("Clan/requests"), 2);
    EXPECT_EQ(Badge("btnChat/badge"), 2);

    server.Visit([](World& world) { world.clans.Create("Bats", "clan_1", 2); });
    Take("--click btnAccept");
    RunUntil(IsBoxShown);
    EXPECT_THAT(Read(), Contains(HasSubstr("joined another clan")));
    Take("--click okButton --click btnDecline --click okButton --click btnAccept");
    EXPECT_THAT(Read(), IsSupersetOf({"text: Recruit3 is now in your clan.", "text: My clan: Owls"}));
    Run(POLL);
    EXPECT_THAT(Texts(ChatRoom::Clan), ElementsAre("Hoot"));
    EXPECT_EQ(Badge("btnChat/badge"), -10);
}

}  // namespace
