#include "../lobby/InHangar.h"
#include "engine/interface/controls/TextInput.h"
#include "engine/text/Strings.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/PageMessages.h"
#include "game/features/hangar/notifications/NotificationsManager.h"
#include "game/features/report/BattleStanding.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "platform/Browser.h"
#include "support/BrowserTab.h"

using engine::Json;
using Novaru::Global::Messages::AfterHangarInitMessage;
using testing::Contains;
using testing::HasSubstr;
using testing::Not;

namespace {
struct Prompts : InHangar, BattleStanding {
    void PlayAsUnrated() {
        Veteran();
        server.Configure(Json::Parse(R"({"newProfile":{"IsGameRated":false,"Rozar":{"1":{"battlesCount":10}}}})"));
        Play("menu");
    }
    /// Whether a hangar that starts like this queues the rating prompt.
    bool IsAsked(int launches = 6, int place = 1, bool isFirstHangar = false) {
        Profile().launchesCount = launches;
        SetPlace(place);
        *HangarState::FirstEnter = isFirstHangar;
        Publish<AfterHangarInitMessage>();
        return GUIPager::QueueContainsPage("RateThisGame");
    }
};
}  // namespace

TEST_F(Prompts, AWinnerIsAskedOnEveryThirdLaunchAndFiveStarsPay) {
    PlayAsUnrated();
    EXPECT_FALSE(IsAsked(7) || IsAsked(6, 2) || IsAsked(6, 1, true));
    EXPECT_TRUE(IsAsked());
    Take("--click btnRate");
    EXPECT_EQ(Page(), "RateThisGame");
    Take("--click btnRateCancel");
    EXPECT_TRUE(IsAsked());
    const int silver = Profile().Silver();
    Take("--click btnStar_5 --click btnRate");
    EXPECT_THAT(Read(), Contains("text: com.novaru.marrowgate"));
    EXPECT_EQ(Profile().Silver(), silver + 5000);
    EXPECT_FALSE(IsAsked());
}

TEST_F(Prompts, FewerStarsEndTheAskingWithoutPay) {
    PlayAsUnrated();
    Get<GameData>().rules.awardForRateGame->value = 0;
    EXPECT_TRUE(IsAsked());
    EXPECT_THAT(Read(), Contains(HasSubstr("Rate the game!")));
    Take("--click btnStar_5 --click btnStar_3");
    EXPECT_TRUE(Find("btnStar_3").Child("on")->IsActive());
    EXPECT_FALSE(Find("btnStar_4").Child("on")->IsActive());
    Take("--click btnRate");
    EXPECT_EQ(server.Count("/player/rateGameCancel"), 1);
    EXPECT_EQ(server.Count("/player/rateGame"), 0);
    EXPECT_TRUE(Profile().isGameRated);
}

TEST(Newcomer, MeetsNoPromptInThreeBattlesWithRestartsBetweenThem) {
    const TempFolder device;
    for (int run = 0; run <= 3; ++run) {
        Game game(device.path);
        // Only the lessons are skipped, whose arrows would bar the way.
        const Json veteran = game.resources.ReadJson("server/veteran.json");
        Json profile = Json::Object();
        for (const char* member : {"EULA", "NickEntered", "TutorialIndex", "CompletedTutorials"})
            profile.Set(member, veteran["server"]["newProfile"][member]);
        game.server.Configure(Json::Object({{"newProfile", profile}}));
        game.server.SetDaysAhead(run);
        const auto& pages = game.Heard<Novaru::Global::Messages::PageChangedMessage>();
        game.Take("--until menu --wait 1");
        if (run < 3) {
            game.Take("--click btnToBattle");
            if (GUIPager::ActivePageName() == "MapSelection")
                game.Take("--click scnb_Marrowgate_1 --click btnToBattle");
            game.Take(
                "--until battle --click btnBattleSettings --click btnExitToHangar --until results --click btnOkMain "
                "--wait 1");
        }
        EXPECT_FALSE(game.Get<GameData>().rules.isAwardForRateGameEnabled);
        EXPECT_TRUE(NotificationsManager::Instance->Notifications().empty());
        for (const auto& page : pages)
            EXPECT_THAT(page.ActivePageName, Not(testing::AnyOf("NotificationWindow", "RateThisGame", "UpdateGame")));
    }
}

TEST_F(Prompts, AnOptionalUpdateCanWait) {
    Veteran();
    server.Configure(resources.ReadJson("server/update-due.json")["server"]);
    Take("--until hangar --wait 3");
    EXPECT_THAT(Read(), Not(Contains("button: btnQuitGame")));
    Take("--click btnUpdateLater");
    EXPECT_EQ(Page(), "MainMenu");
}

TEST_F(Prompts, NothingLeadsPastAMandatoryUpdate) {
    Veteran();
    server.Configure(Json::Parse(R"({"news":{"version":{"version":"99.0.0","important":1}}})"));
    Take("--until hangar --wait 3 --hold Escape 0.1");
    std::vector<std::string> lines = Read();
    std::erase_if(lines, [](const std::string& line) { return !line.starts_with("button: "); });
    EXPECT_THAT(lines, testing::UnorderedElementsAre("button: btnQuitGame", "button: btnUpdate"));
    Tap("btnUpdate");
    EXPECT_TRUE(IsQuitting());
}

TEST_F(Prompts, FeedbackIsCheckedCutSentAndCountedOnTheSupportBadge) {
    Veteran().Take("--until menu --click btnSettings --click btnFeedback --click btnFeedbackSend");
    EXPECT_THAT(Read(), Contains("text: Please write a message."));
    Take("--click okButton");
    Find("messageTextInput").Get<ui::TextInput>()->SetText(engine::FromCharacters(std::u32string(400, U'я')));
    Take("--click btnFeedbackSend");
    EXPECT_THAT(Read(), Contains("text: Please enter a valid e-mail address."));
    server.Script("/player/feedback",
                  backend::Fault::Refuse(Novaru::Http::Error::INTERNAL_FEEDBACK_MESSAGES_LIMIT_EXCEEDED));
    Take("--click okButton --click emailTextInput --type a@b --click btnFeedbackSend");
    RunUntil([this] { return Logged("failed with error: INTERNAL_FEEDBACK_MESSAGES_LIMIT_EXCEEDED") > 0; });
    EXPECT_THAT(Read(), Contains("text: Not sent: too many messages today."));
    server.ClearScript();
    Take("--click btnFeedbackSend");
    EXPECT_THAT(Read(), Contains("text: Thank you! Your message was sent."));
    EXPECT_EQ(server.Received("/player/feedback").back().Field("message").size(), 600u);

    Take("--click btnFeedbackClose --click btnBack --click btnPullPanel");
    EXPECT_TRUE(Find("btnSupport").Child("badge")->IsActive());
    std::string address;
    auto& browser = Get<platform::Browser>();
    browser.onOpen.Add(engine::On(&browser, [&](const std::string& opened) { address = opened; }));
    Take("--click btnSupport").RunUntil([&] { return !address.empty(); });
    EXPECT_THAT(BrowserTab(*this).Open(address).body, HasSubstr("яяя"));
    Profile().SaveToServer();
    RunUntil([this] { return !Find("btnSupport").Child("badge")->IsActive(); });
}
