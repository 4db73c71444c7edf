#include "Customer.h"
#include "engine/text/Strings.h"
#include "support/BrowserTab.h"

using engine::Json;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {
struct NoticePaths : Customer {
    /// The notifications of a start on that day.
    Json Start(int day) {
        server.SetDaysAhead(day);
        return caller.Save("{}", 1, 0)["data"]["Notifications"];
    }
    std::vector<std::int64_t> IdsAtStart(int day) {
        std::vector<std::int64_t> ids;
        for (const Json news = Start(day); const Json& each : news.Items()) ids.push_back(each["id"].AsInteger());
        return ids;
    }
    Json Press(int id) {
        return caller.Post("/player/notification/callback", {{"id", std::to_string(id)}, {"button", "Close"}});
    }
    void EarnCalendar() {
        Give(
            R"({"Experience":16383600,"RewardState":{"battles":3},"CompletedTutorials":{"battleTutorial":true,"buyCamouflage":true}})");
    }
    Json Write(std::string message, std::string email = "a@b") {
        return caller.Post("/player/feedback", {{"message", std::move(message)}, {"email", std::move(email)}});
    }
    engine::HttpResponse Get(const std::string& path) { return BrowserTab(*this).Open(server.Address() + path); }
    engine::HttpResponse Push(const std::string& method, const std::string& request) {
        return Await(engine::SendWebRequest(engine::HttpRequest::PostEncoded(server.Address() + "/json/1.3/" + method,
                                                                             R"({"request":)" + request + "}")));
    }
};
}  // namespace

TEST_F(NoticePaths, OneMessageADayComesAfterTheFirstCalendarRewardUntilItIsNamed) {
    EarnCalendar();
    EXPECT_THAT(IdsAtStart(0), IsEmpty());
    EXPECT_THAT(IdsAtStart(1), IsEmpty());
    caller.Post("/player/getDailyBattleBonus");
    EXPECT_THAT(IdsAtStart(1), IsEmpty());
    EXPECT_THAT(IdsAtStart(2), ElementsAre(1));
    EXPECT_THAT(IdsAtStart(2), ElementsAre(1));
    EXPECT_THAT(IdsAtStart(9), ElementsAre(1, 2));
    Press(1);
    EXPECT_THAT(IdsAtStart(3), ElementsAre(2));
    Give(R"({"Rozar":{"2":{"tankId":2,"ownedCamouflages":[{"id":2,"deathTime":4000000000}]}}})");
    EXPECT_THAT(IdsAtStart(10), ElementsAre(4)) << "hints for what he has are left out";
}

TEST_F(NoticePaths, TheMoneyOfTasksThatHeLeftIsNamedBeforeTheDaysMessage) {
    EarnCalendar();
    Start(0);
    caller.Post("/player/getDailyBattleBonus");
    Give(R"({"DailyTasks":{"tasks":[{"progress":1,"reward":{"base":{"value":7,"currency":"Silver"}}}]}})");
    const Json news = Start(1);
    ASSERT_EQ(news.Size(), 1u);
    EXPECT_THAT(news[0]["text"].AsString(), testing::EndsWith("\nGold: 30\nSilver: 7"));
    Press(int(news[0]["id"].AsInteger()));
    EXPECT_THAT(IdsAtStart(1), ElementsAre(1));
}

TEST_F(NoticePaths, AGiftIsPaidOnceAndComesFirstAndOnlyIfItWasSent) {
    Give(R"({"LanguageIndex":3,"Consumables":{"7":{"id":7,"count":1}}})");
    Press(1);
    EXPECT_EQ(Profile()["Consumables"].Size(), 1u);
    server.Configure(Json::Parse(R"({"news":{"waitingAtFirstStart":2}})"));
    const Json news = Start(0);
    ASSERT_EQ(news.Size(), 1u) << "the others need a higher level";
    EXPECT_EQ(news[0]["header"], "Willkommen!");
    EXPECT_EQ(news[0]["imageUri"], server.Address() + "/public/news/welcome.png");

    std::vector<std::string> order;
    for (const Json answer = Press(1); const auto& [id, entry] : answer["profileChanges"]["Consumables"].Members())
        order.push_back(id);
    EXPECT_THAT(order, ElementsAre("1", "2", "3", "7"));
    Press(1);
    EXPECT_EQ(Profile()["Consumables"]["1"]["count"], 3);
}

TEST_F(NoticePaths, ARatingIsAskedForAfterTenBattlesAndPaidOnce) {
    const auto isEnabled = [this] { return caller.LogIn()["options"]["GameData"]["rateGame"]["enabled"]; };
    Give(R"({"Silver":0,"Rozar":{"1":{"battlesCount":9}}})");
    EXPECT_EQ(isEnabled(), false);
    EXPECT_EQ(caller.Post("/player/rateGame")["error"], 1000);
    Give(R"({"Rozar":{"1":{"battlesCount":10}}})");
    EXPECT_EQ(isEnabled(), true);
    for (int time = 0; time < 2; ++time)
        EXPECT_EQ(caller.Post("/player/rateGame")["profileChanges"]["IsGameRated"], true);
    EXPECT_EQ(Profile()["Silver"], 5000);

    Give(R"({"IsGameRated":false})");
    EXPECT_EQ(caller.Post("/player/rateGameCancel")["profileChanges"]["IsGameRated"], true);
    caller.Post("/player/rateGame");
    EXPECT_EQ(Profile()["Silver"], 5000);
}

TEST_F(NoticePaths, FeedbackIsCheckedLimitedAndShownOnlyToItsWriter) {
    EXPECT_EQ(Write("")["error"], 1004);
    EXPECT_EQ(Write(std::string(301, 'a'))["error"], 1004);
    EXPECT_EQ(Write("hi", "nobody")["error"], 1007);
    EXPECT_EQ(Write(engine::FromCharacters(std::u32string(300, U'я')))["status"], 1);
    for (int count = 2; count <= 10; ++count)
        EXPECT_EQ(Write("<b>secret</b>")["profileChanges"]["UnreadMessages"], count);
    EXPECT_EQ(Write("more")["error"], 1014);
    server.SetDaysAhead(1);
    EXPECT_EQ(Write("more")["status"], 1);
    EXPECT_EQ(Logged("secret") + Logged("a@b"), 0);

    EXPECT_THAT(Get("/public/profile/feedback?token=wrong").body, Not(HasSubstr("secret")));
    EXPECT_EQ(Profile()["UnreadMessages"], 11);
    EXPECT_THAT(Get("/public/profile/feedback?token=" + caller.token).body, HasSubstr("&#60;b&#62;secret"));
    EXPECT_EQ(Profile()["UnreadMessages"], 0);
    for (const char* page : {"", "shop", "contribution", "paymentMethods"})
        EXPECT_THAT(Get(std::string("/public/profile/") + page).body, HasSubstr("no web shop"));
}

TEST_F(NoticePaths, AnInstallationPaysOnceAfterAClickOnAnEnabledOffer) {
    server.Configure(
        Json::Parse(R"({"options":{"NovaruOffer":{"games":{"off":{"enabled":false},"a/b c":{"enabled":true}}}}})"));
    for (const char* path : {"click/off", "click/", "click/unknown", "install/vantorra"})
        EXPECT_EQ(caller.Post(std::string("/novaru/offers/") + path)["error"], 1000) << path;
    EXPECT_EQ(caller.Post("/novaru/offers/click/a%2Fb%20c")["status"], 1);
    for (int time = 0; time < 2; ++time) {
        caller.Post("/novaru/offers/click/vantorra");
        EXPECT_EQ(caller.Post("/novaru/offers/install/vantorra")["profileChanges"]["NovaruOffers"].ToText(),
                  R"({"a/b c":{"status":"Clicked"},"vantorra":{"status":"Installed"}})");
    }
    EXPECT_EQ(Profile()["Gold"], 20);
}

TEST_F(NoticePaths, ThePushApiBoundsWhatItKeepsAndNeedsItsToken) {
    server.Visit([](backend::World& world) {
        for (int device = 0; device < 1000; ++device)
            world.database.Run("INSERT INTO pushTags VALUES (?, '{}')", {std::to_string(device)});
    });
    EXPECT_EQ(Push("setTags", R"({"hwid":"new","tags":{}})").status, 200);
    server.Visit([](backend::World& world) {
        EXPECT_EQ(world.database.Run("SELECT count(*) FROM pushTags")[0].Number(0), 1000);
    });
    EXPECT_EQ(Push("setTags", "[").status, 400);
    EXPECT_EQ(Push("setTags", std::string(5000, ' ') + "{}").status, 413);
    EXPECT_EQ(Push("createMessage", R"({"auth":"","notifications":[]})").status, 403);

    server.Configure(Json::Parse(R"({"options":{"PushwooshSettings":{"authToken":"key"}}})"));
    const Json code =
        Json::Parse(Push("createMessage", R"({"auth":"key","notifications":[]})").body)["response"]["Messages"][0];
    EXPECT_EQ(Push("deleteMessage", R"({"auth":"other","message":)" + code.ToText() + "}").status, 403);
    for (const int status : {200, 404})
        EXPECT_EQ(Push("deleteMessage", R"({"auth":"key","message":)" + code.ToText() + "}").status, status);
}
