#include <malloc.h>

#include "InChat.h"
#include "engine/input/Input.h"
#include "engine/text/Strings.h"
#include "game/state/config/rules/ServiceOptions.h"
#include "platform/Device.h"
#include "platform/ScreenKeyboard.h"
#include "support/Fuzz.h"
#include "support/Squads.h"

using namespace testing;

namespace {

struct PublicChat : InChat {
    void Type(std::string_view text) { Get<ui::Interface>().Type(text); }
    void PressReturn() { Take("--hold Return 0.1"); }
    static const engine::SceneObject& Line(std::size_t index) {
        return Window().PageOf(ChatRoom::Country)->Lines().at(index)->Owner();
    }
};

struct PhoneKeyboard : platform::ScreenKeyboard, engine::Service {
    void Open(const std::string& shown) override {
        text = shown;
        state = State::Open;
    }
    State CurrentState() const override { return state; }
    std::string Text() const override { return text; }
    void SetText(const std::string& shown) override { text = shown; }

    std::string text;
    State state = State::Cancelled;
};

TEST_F(PublicChat, SendsPollsOnlyWhileShownAndAsksForWhatIsNew) {
    Start();
    Open();
    EXPECT_THAT(Tabs(), ElementsAre("Clan", "Country", "Friends"));
    EXPECT_THAT(Read(), Contains(HasSubstr("Nobody has written yet")));
    Take("--click chatInput --type Hello --click btnSend");
    Post(COUNTRY, 2, "Hi Recruit1");
    Run(2 * POLL);
    EXPECT_THAT(Texts(ChatRoom::Country), ElementsAre("Hello", "Hi Recruit1"));
    EXPECT_EQ(server.Received("/chat/getMessages").back().Field("country"), "2");
    EXPECT_EQ(server.Count("/chat/getClanMessages"), 0);
    EXPECT_TRUE(Line(0).Below("ownMark")->IsActive());
    EXPECT_FALSE(Line(1).Below("ownMark")->IsActive());
    EXPECT_EQ(Line(1).Below<ui::TextMesh>("messageLabel").Color(), ui::Color("own"));

    Take("--click btnSender --click ProfileInfoButton --click btnOk");
    EXPECT_THAT(Read(), Contains("text: Hello"));
    Take("--click btnBack");
    EXPECT_EQ(Page(), "MainMenu");
    const int polls = server.Count("/chat/getMessages");
    Run(2 * POLL);
    EXPECT_EQ(server.Count("/chat/getMessages"), polls);
}

TEST_F(PublicChat, APollThatOvertakesTheFirstLoadKeepsOrderAndTheLastHundred) {
    server.Script("/chat/getMessages", Fault::Amend(R"({"messages": {"city": {"name": "Kiel", "messages": []}}})"));
    Start([](World& world) { PostNumbers(world, 1, 100); }, "--until menu");
    RunUntil([] { return Window().PageOf(ChatRoom::Country) && !Texts(ChatRoom::Country).empty(); });
    ASSERT_THAT(Texts(ChatRoom::Country), SizeIs(Lt(90u)));
    server.Visit([](World& world) { PostNumbers(world, 101, 103); });
    ChatManager::Instance->OnChatButtonClicked();
    Run(3);
    std::vector<std::string> expected;
    for (int number = 4; number <= 103; ++number) expected.push_back(std::to_string(number));
    EXPECT_EQ(Texts(ChatRoom::Country), expected);
    EXPECT_THAT(Tabs(), ElementsAre("Clan", "Country", "City", "Friends"));
    EXPECT_EQ(List().ContentLength(), 100 * 91 - 5);
    EXPECT_NEAR(ui::RectOf(Line(99)).min.y, ui::RectOf(List().Owner()).min.y, .1);

    for (int notch = 0; notch < 5; ++notch) Get<ui::Interface>().Wheel({0, 0}, 1);
    const engine::SceneObject& read = Line(90);
    const float place = read.WorldPosition().y;
    server.Visit([](World& world) { PostNumbers(world, 104, 106); });
    Run(POLL);
    EXPECT_EQ(&Line(87), &read);
    EXPECT_NEAR(read.WorldPosition().y, place, .1);
    EXPECT_LT(List().Value(), 1);
}

TEST_F(PublicChat, HostileTextStaysInItsLineAndOutOfTheLog) {
    std::string words;
    for (int count = 0; count < 4; ++count) words += std::string(29, 'W') + " ";
    const std::string texts[] = {std::string(123, 'W'), "^CFF0000FFsecret", "a\nb\n\n\nc", std::string(10'000, 'W'),
                                 words};
    Start();
    Get<ui::Interface>().SetPixels({1024, 768});
    for (const std::string& text : texts) Post(COUNTRY, 2, text);
    Open();
    for (std::size_t index = 0; index < std::size(texts); ++index) {
        const ui::Rect line = ui::RectOf(Line(index)), text = ui::RectOf(*Line(index).Below("messageLabel"));
        EXPECT_TRUE(line.Size().y == 86 && line.Holds(text.min) && line.Holds(text.max)) << index;
    }
    const auto shown = [](std::size_t index) { return Line(index).Below<ui::TextMesh>("messageLabel").Text(); };
    for (const std::size_t index : {0u, 1u, 4u}) EXPECT_EQ(engine::Replace(shown(index), "\n", ""), texts[index]);
    EXPECT_FALSE(Line(1).Below<ui::TextMesh>("messageLabel").HasColors());
    EXPECT_GT(ui::RectOf(*Line(1).Below("messageLabel")).Size().y, 32) << "a short text is written large";
    EXPECT_EQ(Line(0).Name(), "messageLine: " + std::string(20, 'W'));
    EXPECT_EQ(Logged("secret"), 0);
}

TEST_F(PublicChat, WhatWasMeantForAClanIsNotSentToTheCountry) {
    Start([](World& world) { world.clans.Create("Owls", "clan_1", 1); });
    Open();
    Take("--click Clan");
    ASSERT_EQ(Window().OpenRoom(), ChatRoom::Clan);
    Type("secret");
    Window().RemoveChatRoom(ChatRoom::Clan);
    EXPECT_EQ(Field().Text(), "");
    PressReturn();
    EXPECT_EQ(server.Count("/chat/setMessage"), 0);
}

TEST_F(PublicChat, TheInputKeepsItsLimitsAndTakesKeysWithoutTheFocus) {
    Start();
    Open();
    Type(std::string(123, 'W'));
    Type("b");
    EXPECT_EQ(Field().Text(), std::string(123, 'W'));
    RunFrames();
    EXPECT_TRUE(ui::RectOf(Field().Owner()).Holds(ui::RectOf(*Field().Owner().Below("caret")).Middle()));
    PressReturn();
    PressReturn();
    EXPECT_EQ(server.Count("/chat/setMessage"), 1);
    EXPECT_FALSE(Field().HasFocus());

    std::string paste;
    for (int count = 0; count < 200; ++count) paste += "я";
    Type(paste);
    EXPECT_EQ(Field().Text(), paste.substr(0, 148));
    Take("--click btnSend");

    Window().InsertNickName("Ann");
    PressReturn();
    EXPECT_EQ(Field().Text(), "Ann, ");
    EXPECT_THAT(Read(), Not(Contains("button: btnSend")));
    Type("go");
    Get<ui::Interface>().ClearFocus();
    PressReturn();
    EXPECT_EQ(Texts(ChatRoom::Country).back(), "Ann, go");
}

TEST_F(PublicChat, APhonesKeyboardSendsWithDone) {
    using State = PhoneKeyboard::State;
    services.Bind<PhoneKeyboard, platform::ScreenKeyboard>();
    Start();
    Open();
    auto& keyboard = dynamic_cast<PhoneKeyboard&>(Get<platform::ScreenKeyboard>());
    for (const auto end : {State::Cancelled, State::Done}) {
        Take("--click chatInput");
        keyboard.text = "Hi";
        RunFrames();
        keyboard.text += std::string(200, 'a');
        RunFrames();
        EXPECT_EQ(keyboard.text, "Hi");
        keyboard.state = end;
        Take("--wait 1");
        EXPECT_EQ(server.Count("/chat/setMessage"), int(end == State::Done));
    }
}

TEST_F(PublicChat, ARefusedMessageSaysWhy) {
    Start();
    Open();
    const auto boxAfterSending = [this] {
        Take("--click chatInput --type Hello --click btnSend");
        RunUntil(IsBoxShown);
        const std::string text = Novaru::MessageBox::MessageBox::Instance->Data().text;
        Take("--click okButton");
        return text;
    };
    server.Script("/chat/setMessage", Fault::Refuse(backend::Error::INTERNAL_INVALID_CHAT_MESSAGE));
    EXPECT_THAT(boxAfterSending(), HasSubstr("too fast"));
    server.ClearScript();
    server.Visit([](World& world) { world.chats.Ban(1, world.calendar.UnixTime() + 600); });
    EXPECT_THAT(boxAfterSending(), HasSubstr("banned"));
    Run(POLL);
    EXPECT_FALSE(IsBoxShown());
    EXPECT_THAT(Texts(ChatRoom::Country), IsEmpty());
}

TEST_F(PublicChat, TheFieldTellsABeginnerFromWhichLevelHeCanWrite) {
    Start();
    Get<GameData>().chat.chatMinAccessLevel = 40;
    Open();
    EXPECT_THAT(Read(), AllOf(Contains("text: Available from level 40."), Not(Contains("button: chatInput"))));
    Type("Hello");
    EXPECT_EQ(Field().Text(), "");
    Get<GameData>().chat.chatMinAccessLevel = 1;
    Take("--click btnBack --click btnChat");
    EXPECT_THAT(Read(), Contains("text: Write a message"));
    Take("--click chatInput --type Hello --click btnSend");
    EXPECT_THAT(Texts(ChatRoom::Country), ElementsAre("Hello"));
}

TEST_F(PublicChat, OnAPhoneTheFieldStaysAboveTheKeyboard) {
    platform::Device().type = platform::DeviceType::Handheld;
    Start();
    Open();
    const float resting = ui::RectOf(Field().Owner()).min.y;
    Take("--click chatInput");
    EXPECT_GT(ui::RectOf(Field().Owner()).min.y, 50) << "the keyboard covers the lower half";
    Take("--type Hello --click btnSend");
    EXPECT_EQ(ui::RectOf(Field().Owner()).min.y, resting);
}

TEST_F(PublicChat, ABanThatEveryAnswerRepeatsOpensOneBox) {
    Start();
    std::int64_t end = 0;
    server.Visit([&](World& world) { end = world.calendar.UnixTime() + 600; });
    server.Script("/chat/getMessages", Fault::Answer(fmt::format(R"({{"status": 1, "ban": {}}})", end)));
    Open();
    Run(3 * POLL);
    Take("--click okButton");
    EXPECT_FALSE(IsBoxShown());
}

TEST_F(PublicChat, ASilentServerGetsNoBacklogAndOpensNoBox) {
    Start();
    Open();
    const int polls = server.Count("/chat/getMessages");
    server.Script("/chat/getMessages", Fault::Delay(12).Times(1));
    Run(19);  // the ticks at 10 s and 15 s find the first poll under way
    EXPECT_EQ(server.Count("/chat/getMessages"), polls + 1);
    server.Script("/chat/getMessages", Fault::Drop());
    Run(30);
    EXPECT_FALSE(IsBoxShown());
    server.ClearScript();
    Post(COUNTRY, 2, "Back");
    RunUntil([] { return !Texts(ChatRoom::Country).empty(); });
}

TEST_F(PublicChat, AWriterCanBeAddressedAndReported) {
    Start();
    Post(COUNTRY, 2, "Hello");
    Open();
    Take("--click btnSender --click SendMessage");
    EXPECT_THAT(Field().Text(), HasSubstr("Recruit2"));
    Take("--click btnSender --click ChatComplaint --click btnYes");
    EXPECT_EQ(server.Received("/player/chatComplaint").at(0).Field("playerId"), "2");
}

TEST_F(PublicChat, ACaptainInvitesFromALine) {
    Start();
    Squads::Found(*this);
    Open();
    EXPECT_THAT(Read(), Contains(HasSubstr("You can invite players who write here")));
    for (const int sender : {1, 2, 2}) Post(COUNTRY, sender, "Take me");
    Run(POLL);
    EXPECT_THAT(Read(), Contains("button: btnInvite").Times(2));
    Take("--click btnInvite");
    EXPECT_EQ(server.Received("/platoons/player/add").at(0).Field("playerId"), "2");
    EXPECT_THAT(Read(), Contains(HasSubstr("will see it when opening the chat")));
    Take("--click okButton");
    EXPECT_THAT(Read(), Not(Contains("button: btnInvite")));
}

/// Each round is the poll of five seconds, with new lines.
TEST_F(PublicChat, AnHourOfTalkLeavesNothingBehind) {
    static constexpr double SLACK_BYTES = 512 * 1024;
    Start([](World& world) {
        PostNumbers(world, 1, 1000);
        Befriend(world, 2);
    });
    Open();
    const auto objectsAndBytesAfter = [this](int rounds) {
        for (int round = 0; round < rounds; ++round) {
            server.Visit([](World& world) { PostNumbers(world, 1, 2); });
            for (int frame = 0; frame < 5; ++frame) loop.RunFrameAhead(1);
            RunUntil([] { return !ChatManager::Instance->IsLoading(); });
            server.ForgetReceived();
            log.clear();
        }
        RunFrames(2);
        return std::pair(engine::Object::LivingCount(), double(mallinfo2().uordblks));
    };
    const auto [objects, bytes] = objectsAndBytesAfter(24);
    EXPECT_THAT(objectsAndBytesAfter(720), Pair(Le(objects), Le(bytes + SLACK_BYTES)));
}

}  // namespace

FUZZ(
    ChatAnswers, Pages,
    R"({"ban": 5, "messages": {"country": {"name": "A", "code": "de", "messages": [{"id": 2, "nickName": "B",
         "score": 5, "messageId": 3, "message": "Hi", "createTime": 9, "isModerator": true}]}, "city": {"name": "C"}}})",
    R"({"name": "Owls", "messages": [{"id": 1, "messageId": 4, "message": "x"}], "requests": [{"id": 3, "requestId": 1}]})",
    R"({"messages": {"2": {"id": 2, "messages": [{"senderId": 2, "messageId": 1, "message": "y", "createTime": 7}]}},
         "requests": [{"id": 3, "nickName": "C"}]})") {
    using enum NV::Models::ChatRoom;
    static Game game;
    if (!ChatController::Instance) game.Veteran().Take("--until menu --wait 1");
    const auto answer = engine::Json::TryParse(input);
    if (!answer || !answer->IsObject()) return;
    ChatController& window = *ChatController::Instance;
    window.OpenChatWithFriend({.Id = 2});
    window.RemoveChatRoom(Clan);
    for (const auto room : {Unspecified, Clan, Friends, Friend}) window.ChatDataReceived(*answer, room);
}
