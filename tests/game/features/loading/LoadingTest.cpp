#include "game/features/loading/Loading.h"

#include "engine/graphics/Screen.h"
#include "game/common/exchange/messages/ServerMessages.h"
#include "game/features/loading/NovaruSplashScreen.h"
#include "game/features/loading/WaitingIndicatorBase.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/bundles/AssetBundleManager.h"
#include "game/ui/messagebox/MessageBox.h"
#include "platform/Browser.h"
#include "support/Game.h"

using Novaru::MessageBox::MessageBox;

namespace {
const std::string HANGAR = "Hangar_Marrowgate_Standart", MAP = "scnb_Marrowgate_1";

bool IsLoaded(std::string_view bundle) {
    return AssetBundleManager::GetBundle(AssetBundleManager::FullName(bundle)) != nullptr;
}

void RunUntilScene(Game& game, const std::string& name) {
    game.RunFrames();
    game.RunUntil([&] { return game.scenes.ActiveName() == name; });
}

std::string TextOf(Game& game, std::string_view label) { return game.Find(label).GetBelow<ui::TextMesh>()->Text(); }
}  // namespace

TEST(Loading, TheFirstEntrySavesTheProfileAndLaterOnesOnlySwapBundles) {
    Game game;
    game.Play("options");
    EXPECT_TRUE(NovaruSplashScreen::IsShowed() && NovaruSplashScreen::Instance->WaitingIndicator()->IsShowed());
    EXPECT_EQ(TextOf(game, "lblSplashAdvice"), "");
    game.Until("hangar");
    EXPECT_EQ(game.server.Count("/player/save"), 1);
    EXPECT_EQ(game.Get<ProfileInfo>().launchesCount, 1);

    NovaruSplashScreen::SetActive(false);
    Loading::loadScene(MAP);
    game.Run(1);
    EXPECT_EQ(TextOf(game, "lblLoading"), "Loading");
    EXPECT_NE(TextOf(game, "lblSplashAdvice"), "");
    RunUntilScene(game, MAP);
    EXPECT_TRUE(IsLoaded(MAP) && !IsLoaded(HANGAR) && IsLoaded("weapons"));

    Loading::gotoLoadingScene();
    RunUntilScene(game, HANGAR);
    EXPECT_TRUE(!IsLoaded(MAP) && IsLoaded(HANGAR));
    EXPECT_EQ(game.Logged("Загружен бандл marrowgate/soldiers"), 1);
    EXPECT_EQ(game.Get<ProfileInfo>().launchesCount, 1);
    EXPECT_THAT(game.errors, testing::IsEmpty());
}

TEST(Loading, AnImportantUpdateSkipsTheSave) {
    Game game;
    game.Until("options").Get<ProfileInfo>().SetImportantUpdate(true);
    game.Play("hangar");
    EXPECT_EQ(game.server.Count("/player/save"), 0);
    EXPECT_EQ(game.Get<ProfileInfo>().launchesCount, 0);
}

TEST(Loading, TheFirstSaveOutlastsHalfAMinuteWithoutTheServer) {
    Game game;
    game.server.Script("/player/save", backend::Fault::Status(503).Times(7));
    game.Play("hangar");
    EXPECT_EQ(game.server.Count("/player/save"), 8);
}

TEST(Loading, AFailedSaveLoadsNothing) {
    Game game;
    game.server.Script("/player/save", backend::Fault::Status(500));
    game.Play("options").RunUntil(MessageBox::IsShown);
    game.Run(10);
    EXPECT_EQ(MessageBox::Instance->Data().text, "Server data error");
    EXPECT_EQ(game.scenes.ActiveName(), "LoadingScene");
}

TEST(Loading, AMissingBundleEndsInABoxAndKeepsTheOldOne) {
    Game game;
    game.Play("hangar");
    Loading::loadScene("scnb_Marrowgate_9");
    game.RunUntil(MessageBox::IsShown);
    EXPECT_EQ(MessageBox::Instance->Data().text, "Server data error");
    EXPECT_TRUE(IsLoaded(HANGAR));
}

TEST(Overlay, ItsCameraIsOffOnlyInABattleWithNothingToShow) {
    Game game;
    game.Until("options");
    auto& shown = game.Record(NovaruSplashScreen::Instance->IsShowedObservable());
    auto& camera = NovaruSplashScreen::Instance->GuiCamera();
    NovaruSplashScreen::SetActive(false);
    EXPECT_TRUE(camera.IsEnabled());

    game.scenes.Load(MAP);
    game.RunFrames();
    NovaruSplashScreen::SetActive(false);
    EXPECT_FALSE(camera.IsEnabled());
    MessageBox::Show(Novaru::MessageBox::MessageBoxType::Info, "Connection lost");
    EXPECT_TRUE(camera.IsEnabled());
    EXPECT_THAT(shown, testing::ElementsAre(true, false));
}

TEST(Overlay, WhatItHasCoveredTakesNoPressAsItGoes) {
    Game game;
    ui::TouchItem& button = *game.Show("buy: PlainButton").Get<ui::TouchItem>();
    const auto isPressed = [&] {
        auto& interface = game.Get<ui::Interface>();
        interface.Press(0, {0, 0});
        const bool isPressed = button.IsPressed();
        interface.Release(0);
        return isPressed;
    };
    NovaruSplashScreen::SetActive(true);
    game.Run(3);
    EXPECT_FALSE(isPressed());
    game.Run(1);
    NovaruSplashScreen::SetActive(false);
    EXPECT_FALSE(isPressed());
    game.Run(1);
    NovaruSplashScreen::SetActive(false);
    EXPECT_TRUE(isPressed()) << "it was gone already";
}

TEST(Overlay, LendsItsIndicatorToAButtonAndGetsItBackWhenTheSceneGoes) {
    Game game;
    game.Play("options");
    auto& indicator = *NovaruSplashScreen::Instance->WaitingIndicator();
    auto& button = game.Show("buy at=300,100 scale=2: BoxCollider center=10,0,0");
    NovaruSplashScreen::SetActiveWaitingIndicator(true, &button, {99, 99, 0});
    EXPECT_EQ(indicator.WaitingIndicatorSprite()->WorldPosition(), glm::vec3(320, 100, 0));

    Loading::GoToEmptyScene();
    game.RunFrames();
    NovaruSplashScreen::SetActiveWaitingIndicator(true);
    EXPECT_TRUE(indicator.IsShowed());
}

TEST(Overlay, ItsIndicatorOutlivesAButtonThatIsDestroyedUnderIt) {
    Game game;
    game.Play("options");
    auto& indicator = *NovaruSplashScreen::Instance->WaitingIndicator();
    auto& shop = game.Show("shop\n  buy\n  rent");
    NovaruSplashScreen::SetActiveWaitingIndicator(true, shop.Child("buy"));
    NovaruSplashScreen::SetActiveWaitingIndicator(true, shop.Child("rent"));
    shop.Child("buy")->DestroyNow();
    EXPECT_TRUE(indicator.IsShowed());

    shop.DestroyNow();
    EXPECT_FALSE(indicator.IsShowed());
    NovaruSplashScreen::SetActiveWaitingIndicator(true);
    EXPECT_TRUE(indicator.WaitingIndicatorSprite()->IsActiveInScene());
}

TEST(Overlay, ASteppedIndicatorTurnsOnlyInWholeSteps) {
    Stage stage;
    auto& circle = *stage.Load("indicator: WaitingIndicatorCVL sprite=circle\n  wrapper\n    circle").Below("circle");
    stage.RunFrames(1 + 4);
    EXPECT_EQ(circle.Angles().z, 0);
    stage.RunFrames(8);
    EXPECT_NEAR(circle.Angles().z, 360 - 2 * 18, 0.01);
}

TEST(BanWindow, SaysWhyAndLeadsToTheSupportOrOut) {
    Game game;
    game.Play("options");
    std::string opened;
    game.Get<platform::Browser>().onOpen.Add(engine::On([&](const std::string& address) { opened = address; }));
    EXPECT_FALSE(game.scenes.Find("lblBanMessage"));

    NovaruSplashScreen::SetActive(false);
    game.Get<Novaru::Exchange::IMessageBrokerGlobal>().Publish(
        Novaru::Global::Messages::PlayerBannedMessage{77, "Cheating"});
    EXPECT_EQ(TextOf(game, "lblBanMessage") + TextOf(game, "playerIdText"), "Cheating77");
    game.Tap("btnSupport");
    game.RunUntil([&] { return opened.contains("/public/profile/feedback?token="); });
    game.Tap("btnOk");
    game.RunUntil([&] { return game.IsQuitting(); }, 5);
}

TEST(Loading, HurriesOnlyUntilTheOptionsAreThere) {
    Game game;
    const int usualRate = engine::Screen::Current().targetFrameRate;
    game.Play("server");
    EXPECT_GT(engine::Screen::Current().targetFrameRate, 60);
    game.Until("options").RunFrames(2);
    EXPECT_EQ(engine::Screen::Current().targetFrameRate, usualRate);
}
