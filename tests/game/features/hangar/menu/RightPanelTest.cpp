#include "game/features/hangar/menu/RightPanel.h"

#include "../lobby/InHangar.h"
#include "engine/graphics/Screen.h"
#include "engine/interface/Ui.h"
#include "game/common/exchange/messages/HangarBrokerMessages.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/features/hangar/menu/RightPanelController.h"
#include "game/ui/messagebox/MessageBox.h"
#include "support/Game.h"

using namespace Novaru::Global::Messages;
using namespace Novaru::MessageBox;
using Novaru::Hangar::Messages::RightPanelButtonsMessage;

namespace {

constexpr float STEP = 136;  // a button with its gap

/// The main menu's panel with three of its features switched on.
struct Drawer : testing::Test {
    Drawer() {
        for (auto* name : {"btnQuests", "btnWheelOfFortune", "btnChat", "btnPullPanel"}) Part(name).SetActive(true);
        for (auto* name : {"btnBuyVip", "btnBaseKit", "btnDailyBonus", "btnSale", "btnMoreGames", "btnSupport",
                           "btnOffer_vantorra", "btnSocialLogin"})
            Part(name).SetActive(false);
        game.RunFrames(2);
    }
    engine::SceneObject& Part(std::string_view name) { return *panel.Below(name); }
    void Pull(float distance) { game.Swipe(Part("btnPullPanel"), {0, -distance}); }
    void Open() {
        game.Tap("btnPullPanel");
        game.Run(1);
    }
    void Ask(engine::SceneObject& sender, bool state, std::type_index recipient = typeid(RightPanel)) {
        game.Get<Novaru::Exchange::IMessageBrokerGlobal>().Publish(
            ChangeElementStateRequestMessage{&sender, {recipient}, state});
    }

    Game game;
    engine::SceneObject& panel = game.Play("menu").Find("rightPanel");
    RightPanelController& drawer = *panel.Get<RightPanelController>();
};

TEST_F(Drawer, EachButtonSendsItsOwnMessage) {
    const auto& heard = game.Heard<RightPanelButtonsMessage>();
    for (auto button : engine::ValuesOf<RightPanelButtonsMessage::ButtonType>()) {
        panel.Below<ui::TouchItem>(engine::NameOf(button)).Click();
        ASSERT_EQ(heard.size(), std::size_t(button) + 1);
        EXPECT_EQ(heard.back().Button, button);
    }
}

TEST_F(Drawer, IsHiddenUntilEveryHiderAndTheMessageBoxHaveLetGo) {
    auto &first = game.Load("first"), &second = game.Load("second");
    Ask(first, false, typeid(int));
    EXPECT_TRUE(panel.IsActive());

    Ask(first, false);
    Ask(first, false);
    Ask(second, false);
    Ask(first, true);
    Ask(first, true);
    EXPECT_FALSE(panel.IsActive());

    MessageBox::Show(MessageBoxType::Info, "News");
    Ask(second, true);
    EXPECT_FALSE(panel.IsActive());
    game.Run(1);
    game.Tap("okButton");
    EXPECT_TRUE(panel.IsActive());
}

TEST_F(Drawer, TheBackKeyClosesItBeforeItAsksWhetherToQuit) {
    Open();
    ASSERT_TRUE(drawer.IsShow());
    game.Take("--hold Escape 0.1 --wait 0.5");
    EXPECT_FALSE(drawer.IsShow() || MessageBox::IsShown());
    game.Take("--hold Escape 0.1");
    EXPECT_TRUE(MessageBox::IsShown());
}

TEST_F(Drawer, AClickSlidesItInAThirdOfASecondAndTheBadgeStandsForWhatIsOutOfSight) {
    Part("btnWheelOfFortune/badge").SetActive(true);
    const float closedY = Part("btnPullPanel").WorldPosition().y;
    panel.Below<ui::TouchItem>("btnPullPanel").Click();
    game.Run(.3);
    EXPECT_FALSE(drawer.IsShow());
    EXPECT_TRUE(Part("indicator").IsActive());
    game.Run(.05);
    EXPECT_TRUE(drawer.IsShow());
    EXPECT_FLOAT_EQ(closedY - Part("btnPullPanel").WorldPosition().y, 3 * STEP);
    EXPECT_NEAR(Part("arrowSprite").Angles().z, 90, .01);
    game.RunFrames();
    EXPECT_FALSE(Part("indicator").IsActive());

    const auto& heard = game.Heard<RightPanelButtonsMessage>();
    game.Tap("btnChat");
    EXPECT_EQ(heard.size(), 1u);
    game.Take("--click btnBack");

    game.Tap("btnPullPanel");
    game.Run(1);
    EXPECT_EQ(std::pair(drawer.IsShow(), drawer.PulledDistance()), std::pair(false, 0.f));
    EXPECT_NEAR(Part("arrowSprite").Angles().z, 270, .01);
    EXPECT_THAT(game.Read(), testing::Not(testing::Contains("button: btnChat")));
}

TEST_F(Drawer, OpensAbove200AndClosesBelow300) {
    for (auto [pull, isOpen] : {std::pair(190, false), {210, true}, {-100, true}, {-20, false}}) {
        Pull(float(pull));
        game.Run(1);
        EXPECT_EQ(drawer.IsShow(), isOpen) << pull;
        EXPECT_EQ(drawer.PulledDistance() > 0, isOpen) << pull;
    }
}

TEST_F(Drawer, ShowsEveryTileAndThePullButtonAtOnceOnAnyScreen) {
    for (engine::SceneObject* tile : Part("content").Children()) tile->SetActive(true);
    Open();
    auto tiles = Part("content").Children();
    std::erase_if(tiles, [](const auto* tile) { return !tile->IsActive(); });  // hidden again by its feature
    ASSERT_GE(tiles.size(), 9u);

    for (const glm::ivec2& size : {glm::ivec2(1024, 768), {2520, 1080}, {1280, 720}}) {
        engine::Screen::Current().SetSize(size);
        game.RunFrames(3);
        for (const engine::SceneObject* tile : tiles) {
            const ui::Rect rect = ui::RectOf(*tile);
            for (const glm::vec2& corner : {rect.min + 8.f, rect.max - 8.f})
                EXPECT_EQ(game.Get<ui::Interface>().Find(corner), tile->Get<ui::TouchItem>())
                    << tile->Name() << " at a width of " << size.x;
        }
    }
}

TEST_F(Drawer, ATileThatJoinsOrLeavesMovesNoOther) {
    for (const char* name : {"btnSocialLogin", "btnMoreGames"}) Part(name).SetActive(true);
    Open();
    const auto places = [&] {
        std::map<std::string, glm::vec3> found;
        for (auto* name : {"btnQuests", "btnWheelOfFortune", "btnChat", "btnSocialLogin", "btnMoreGames"})
            found[name] = Part(name).WorldPosition();
        return found;
    };
    const auto before = places();
    for (const char* name : {"btnDailyBonus", "btnSale"}) {
        Part(name).SetActive(true);
        game.RunFrames(3);
        EXPECT_EQ(places(), before) << name;
    }
    const glm::vec3 calendar = Part("btnDailyBonus").WorldPosition();
    Part("btnSale").SetActive(false);
    game.RunFrames(3);
    EXPECT_EQ(Part("btnDailyBonus").WorldPosition(), calendar);
}

TEST_F(Drawer, FollowsButtonsThatComeAndGoAndStaysOpenWithJustOne) {
    const float closedY = Part("btnPullPanel").WorldPosition().y;
    Part("btnQuests").SetActive(false);
    Part("btnChat").SetActive(false);
    game.RunFrames();
    EXPECT_FLOAT_EQ(Part("btnPullPanel").WorldPosition().y, closedY);
    Open();
    EXPECT_EQ(std::pair(drawer.IsShow(), drawer.PulledDistance()), std::pair(true, STEP));
}

struct DrawerInNextHangar : InHangar {};

TEST_F(DrawerInNextHangar, IsAsThePlayerHasLeftIt) {
    Veteran().Play("menu");
    for (const bool isOpen : {true, false}) {
        Tap("btnPullPanel");
        Run(1);
        Leave();
        ComeBackToMenu();
        Run(1);
        const auto& drawer = *Hangar().Owner().Below("rightPanel")->Get<RightPanelController>();
        EXPECT_EQ(std::pair(drawer.IsShow(), drawer.PulledDistance() > 0), std::pair(isOpen, isOpen));
    }
}

}  // namespace
