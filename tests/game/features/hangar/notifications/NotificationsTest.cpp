#include "../lobby/InHangar.h"
#include "engine/interface/Sprite.h"
#include "engine/interface/controls/ScrollArea.h"
#include "engine/interface/look/Pixels.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/features/hangar/notifications/Notification.h"
#include "game/features/hangar/notifications/NotificationsManager.h"
#include "game/features/hangar/shops/Shop.h"
#include "game/state/profile/BattleInventory.h"
#include "platform/Browser.h"
#include "support/Fuzz.h"

using namespace Novaru::Notifications::Models;
using backend::Fault;
using engine::Json;
using testing::Contains;
using testing::ElementsAre;

namespace {
constexpr const char* CALLBACK = "/player/notification/callback";

struct Notifications : InHangar {
    /// As the server's answer brings them.
    void Bring(const std::string& list) {
        Profile().notificationsList = Json::Parse(list);
        Publish<Novaru::Global::Messages::ProfileInfoLoadedFromServerMessage>();
    }
    void AwaitWindow() {
        RunUntil([] { return Page() == "NotificationWindow"; });
        RunFrames(2);
    }
    ui::Sprite& Picture() { return Hangar().Owner().Below<ui::Sprite>("NotificationWindow/sprBackground"); }
    std::string Served(const std::string& path, int width, int height) {
        const ui::Pixels pixels{width,
                                std::vector<std::uint32_t>(std::size_t(width) * std::size_t(height), 0xFF0000FF)};
        server.Script(path, Fault::Answer(ui::EncodePng(pixels)));
        return server.Address() + path;
    }
};
}  // namespace

TEST_F(Notifications, AGiftFillsTheFreeSlotsAndAHintLeadsToTheShop) {
    Veteran();
    server.Configure(resources.ReadJson("server/news-due.json")["server"]);
    Play("hangar").RunUntil([] { return Page() == "NotificationWindow"; });
    EXPECT_TRUE(Picture().Image());
    *BattleInventory::battleInventoryList = {2, -1, 9};
    BattleInventory::SaveInventory(Profile());
    Take("--wait 0.5 --hold Return 0.1");  // presses the only button
    EXPECT_EQ(BattleInventory::OwnedCount(1, Profile()), 23);
    EXPECT_THAT(*BattleInventory::battleInventoryList, ElementsAre(2, 1, 9));
    Take("--click btnNoticeAction --wait 1");
    EXPECT_EQ(Page(), "VehicleShopWindow");
    EXPECT_EQ(Shop::VehicleInViewId(), 2);
    EXPECT_EQ(server.Received(CALLBACK).at(1).Field("button"), "Action");
    Take("--click btnBack");
    EXPECT_EQ(Page(), "MainMenu");
}

TEST_F(Notifications, AnActionLeadsToItsPageAndIsAlwaysAcknowledged) {
    Veteran().Play("menu");
    std::vector<std::string> opened;
    auto& browser = Get<platform::Browser>();
    browser.onOpen.Add(engine::On(&browser, [&](const std::string& address) { opened.push_back(address); }));
    const std::pair<const char*, const char*> cases[] = {
        {R"("type":"page","tab":"Camouflage","value":"2")", "PatternShop"},
        {R"("type":"Page","tab":"Decal","value":"two")", "DecalShop"},
        {R"("type":"Page","location":"Bank","tab":"Gold","value":"x")", "Bank"},
        {R"("type":"Page","location":"Bank","tab":"vip","value":"novaru.3_vip")", "VipAccountShop"},
        {R"("type":"Page","location":"Bank","tab":"Kits")", "MainMenu"},
        {R"("type":"Page","location":"Map")", "MainMenu"},
        {R"("value":"file:///etc/passwd")", "MainMenu"},
        {R"("value":"https://example.com/")", "MainMenu"}};
    for (const auto& [action, page] : cases) {
        Bring(fmt::format(R"([{{"id":7,"buttons":[{{"button":"Action","action":{{{}}}}}]}}])", action));
        Take("--click btnNoticeAction");
        EXPECT_EQ(Page(), page) << action;
        GUIPager::ToMainMenu();
    }
    EXPECT_EQ(server.Count(CALLBACK), 8);
    EXPECT_THAT(opened, ElementsAre("https://example.com/"));
}

TEST_F(Notifications, OneThatWasLeftComesBackWithTheMenu) {
    Veteran().Play("menu");
    Bring(R"([{"id":1,"header":"A gift"}])");
    AwaitWindow();
    GUIPager::SetActivePage("Bank");
    GUIPager::ToMainMenu();
    AwaitWindow();
    Take("--click btnNoticeClose --wait 1");
    EXPECT_EQ(Page(), "MainMenu");
}

TEST_F(Notifications, ThePageIsQueuedOnceAndShowsEachIdOnceInOrder) {
    Veteran().Take("--until menu --click btnSettings");
    Bring(R"([{"id":1,"header":"First","imageUri":")" + Served("/wide", 2000, 100) +
          R"("},{"id":1},{"id":2,"header":"Second"}])");
    RunUntil([] { return NotificationsManager::Instance->Notifications().size() == 2; });
    Bring(R"([{"id":2},{"id":3,"header":"Third"}])");
    GUIPager::ToMainMenu();
    AwaitWindow();
    EXPECT_FALSE(GUIPager::QueueContainsPage("NotificationWindow"));
    EXPECT_LE(Picture().Owner().Size().x, 997);
    for (const char* header : {"text: First", "text: Second", "text: Third"}) {
        EXPECT_THAT(Read(), Contains(header));
        Take("--click btnNoticeClose");
    }
    GUIPager::EnqueuePage("NotificationWindow");
    RunFrames(3);
    EXPECT_EQ(Page(), "MainMenu");
}

TEST_F(Notifications, ALongHeaderEndsWithAWholeWordAboveThePicture) {
    Veteran().Play("menu");
    Bring(
        R"([{"id":1,"header":"The harbour is open again for everybody who wants to fight there until the next weekend",
        "imageUri":")" +
        Served("/wide", 700, 300) + R"("}])");
    AwaitWindow();
    const engine::SceneObject& header = *Hangar().Owner().Below("NotificationWindow/lblHeader");
    EXPECT_THAT(header.Get<ui::TextMesh>()->Text(), testing::EndsWith(" until the next…"));
    EXPECT_GE(ui::RectOf(header).min.y, ui::RectOf(Picture().Owner()).max.y);
}

TEST_F(Notifications, BadPicturesAndHugeMessagesStopNothing) {
    Veteran().Play("menu");
    server.Script("/damaged", Fault::Answer("\x89PNG"));
    server.Script("/heavy", Fault::Answer(std::string(5 << 20, 'x')));
    server.Script("/late", Fault::Delay(1000));
    const std::string own = server.Address();
    for (const std::string& address : {own + "/damaged", own + "/heavy", own + "/late", Served("/large", 2049, 1),
                                       std::string("file:///etc/passwd")}) {
        Bring(R"([{"id":1,"imageUri":")" + address + R"("}])");
        AwaitWindow();
        EXPECT_FALSE(Picture().Image()) << address;
        Take("--click btnNoticeClose");
    }
    Json buttons = Json::Array();
    for (int count = 0; count < 50; ++count) buttons.Add(Json::Object({{"button", count % 2 ? "Acquire" : "?"}}));
    Bring(Json::Array({Json::Object({{"text", std::string(100'000, 'w')}, {"buttons", buttons}})}).ToText());
    Take("--click btnNoticeOK");
    EXPECT_EQ(server.Count(CALLBACK), 6);

    Bring(R"([{"id":1,"imageUri":")" + own + R"(/late"}])");
    Leave();
    ComeBackToMenu();
    EXPECT_TRUE(NotificationsManager::Instance->Notifications().empty());
}

TEST_F(Notifications, TwoHundredInARowLeaveNoObjectAndNoTexture) {
    Veteran().Play("menu");
    const auto countObjects = [] {
        int count = 0;
        Hangar().Owner().Below("news")->ForEachBelow([&](engine::SceneObject&) { ++count; });
        return count;
    };
    const int before = countObjects();
    Json list = Json::Array();
    const std::string address = Served("/small", 4, 4);
    for (int id = 0; id < 200; ++id) list.Add(Json::Object({{"id", id}, {"imageUri", id % 20 == 19 ? address : ""}}));
    Bring(list.ToText());
    AwaitWindow();
    std::vector<std::weak_ptr<const ui::Image>> textures;
    for (int id = 0; id < 200; ++id) {
        textures.emplace_back(Picture().Image());
        Find("btnNoticeClose").Get<ui::TouchItem>()->Click();
        RunFrames(2);
    }
    EXPECT_EQ(Page(), "MainMenu");
    EXPECT_EQ(countObjects(), before);
    EXPECT_TRUE(std::ranges::all_of(textures, [](const auto& texture) { return texture.expired(); }));
}

TEST_F(Notifications, TheVeteranGetsNoneOnAnyDate) {
    Veteran();
    server.Configure(Json::Parse(R"({"newProfile":{"NewsState":{"day":1}}})"));
    server.SetDaysAhead(40);
    Play("menu").Run(2);
    EXPECT_EQ(Page(), "MainMenu");
}

FUZZ(Notification, Read,
     R"([{"id":1,"header":"h","text":"t","imageUri":"https://example.com/a.png","buttons":[{"button":"Close"},
         {"button":"Action","action":{"type":"Page","location":"Bank","tab":"Vip","value":"v"}}]}])") {
    for (const NotificationsModel model(Json::TryParse(input).value_or(Json()));
         const auto& notification : model.Notifications) {
        EXPECT_EQ(Notification(Json::Parse(notification->ToString())).ToString(), notification->ToString());
    }
}
