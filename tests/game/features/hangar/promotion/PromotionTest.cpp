#include "../lobby/InHangar.h"
#include "engine/graphics/Screen.h"
#include "engine/sound/AudioSource.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/features/hangar/menu/HangarSoundController.h"
#include "game/features/hangar/promotion/MoreGamesController.h"
#include "game/features/hangar/promotion/legacy/NovaruOffersManager.h"
#include "game/state/project/GameIdentity.h"
#include "platform/Activity.h"
#include "platform/apps/InstalledApps.h"

using backend::Fault;
using engine::Json;
using testing::Contains;
using testing::Not;

namespace {
constexpr const char *CLICK = "/novaru/offers/click/vantorra", *INSTALL = "/novaru/offers/install/vantorra";
constexpr const char* PACKAGE = "com.novaru.vantorra";

struct Promotion : InHangar {
    std::size_t GameButtons() { return Hangar().Owner().Below("moreGames/container")->Children().size(); }
};

/// A system that can start nothing.
struct BrokenActivity : platform::LocalActivity {
    void Start(const platform::Intent&) override { throw std::runtime_error("no handler"); }
};
}  // namespace

TEST_F(Promotion, AnInstallationPaysOnceEvenIfItsFirstReportFails) {
    server.Script(INSTALL, Fault::Status(404).Times(4));
    Veteran().Take("--until menu --click btnPullPanel --click btnOffer_vantorra --click btnInstallApp");
    RunUntil([this] { return Profile().Gold() == 5020; });
    const int reports = server.Count(INSTALL);
    Run(5);
    EXPECT_EQ(server.Count(INSTALL), reports);
    EXPECT_THAT(Read(), Not(Contains("button: btnOffer_vantorra")));
}

TEST_F(Promotion, ALateInstallationIsPaidAtTheNextHangar) {
    server.Script(CLICK, Fault::Delay(1));
    Veteran().Take("--until menu --click btnPullPanel");
    for (int time = 0; time < 2; ++time) Find("btnOffer_vantorra").Get<ui::TouchItem>()->Click();
    Take("--wait 12 --click btnInstallApp --wait 4");
    EXPECT_EQ(server.Count(CLICK), 1);
    EXPECT_EQ(server.Count(INSTALL), 0);
    Leave();
    RunUntil([this] { return Profile().Gold() == 5020; });
}

TEST_F(Promotion, EveryTileCanBeReachedOnNarrowAndWideScreensAndTheTabStaysLast) {
    Veteran();
    server.Configure(Json::Parse(R"({"options":{"NovaruOffer":{"games":{
        "off":{"price":{"value":1,"currency":"Gold"}},"a/../b":{"enabled":true,"price":{"value":0,"currency":"Gold"}}}}}})"));
    Take("--until menu --click btnPullPanel");
    EXPECT_FALSE(Hangar().Owner().Below("btnOffer_off"));
    EXPECT_LT(Find("btnPullPanel").Position().y, Find("btnOffer_vantorra").Position().y);
    for (const glm::ivec2& size : {glm::ivec2(1024, 768), glm::ivec2(2520, 1080)}) {
        engine::Screen::Current().SetSize(size);
        Take(
            "--click btnOffer_a/../b --click btnOffer_vantorra --click btnCloseApp --click btnSupport --click "
            "btnPullPanel --click btnPullPanel");
    }
    EXPECT_EQ(server.Count("/novaru/offers/click/a/../b"), 2);
}

TEST_F(Promotion, TheOlderManagerChecksWithoutEnd) {
    Veteran().Play("menu");
    Hangar().Owner().Below("gameOffers")->DestroyNow();
    Hangar().GuiCamera()->Owner().Load(
        "older: VerticalPanel, .NovaruOffersManager buttonsPanel=self buttonPrefab=Hangar/Notices/OlderOffer");
    RunFrames(2);
    Publish<Novaru::Global::Messages::AfterHangarInitMessage>();
    NovaruOffersManager::Buttons().at("vantorra")->Owner().Get<ui::TouchItem>()->Click();
    Run(14);
    EXPECT_GE(Logged("Check - Package 'com.novaru.vantorra' not installed"), 4);
    platform::InstalledApps::Add(PACKAGE);
    RunUntil([this] { return Logged("NovaruOffersManager::Check - STOPPED") > 0; });
    EXPECT_EQ(Profile().Gold(), 5020);
    EXPECT_EQ(server.Count(INSTALL), 1);
}

TEST_F(Promotion, AGameOpensItsStorePageOrStartsAndTheGridGoesWithThePage) {
    Veteran().Take("--until menu --click btnPullPanel --wait 1.5");
    Tap("btnMoreGames");
    RunFrames();
    EXPECT_EQ(Page(), "MoreGames") << "at once: a sound that came later would be a second one";
    EXPECT_EQ(Get<HangarSoundController>().Owner().Get<engine::AudioSource>()->Voices().size(), 1u);
    Take("--wait 2.5 --click btnGame_Hobreth");
    EXPECT_EQ(GameButtons(), 12u);
    EXPECT_THAT(Read(), Contains("text: com.novaru.hobreth"));
    Take("--click btnInstallApp --click btnGame_Hobreth");
    EXPECT_THAT(Read(), Contains(testing::HasSubstr("would start now")));

    platform::Activity::SetCurrent(std::make_shared<BrokenActivity>());
    Take("--hold Escape 0.1 --click btnGame_Hobreth");
    EXPECT_EQ(Logged("Exception: no handler"), 2);
    EXPECT_THAT(Read(), Contains(testing::HasSubstr("are not available here")));
    Take("--click btnCloseApp --click btnBack");
    EXPECT_EQ(GameButtons(), 0u);
}

TEST_F(Promotion, TheRunningGameIsNotListed) {
    Veteran().Play("menu");
    GameIdentity::SetCurrentGame(GameIdentity::Game::BrumalotAmazon);
    engine::SceneObject& page = Hangar().GuiCamera()->Owner().Load("other: Hangar/Notices/MoreGames");
    page.Get<MoreGamesController>()->OnMoreGamesClick();
    EXPECT_EQ(page.Below("container")->Children().size(), 11u);
    EXPECT_FALSE(page.Below("btnGame_Brumalot"));
}
