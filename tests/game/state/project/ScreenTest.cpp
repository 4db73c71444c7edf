/*
 * Drives a simulated game frame by frame and checks what follows a change of the screen, the sky's
 * angle or a camera. The screen tests change engine::Screen first and then run frames, because the
 * reactions arrive in later frames and not inside the setter. Messages are gathered in lists that
 * are asked for before the change, so that an early or repeated one is noticed too.
 */
#include "engine/graphics/Camera.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/state/project/screen/EasyCamera.h"
#include "game/state/project/screen/ScreenExtensionBase.h"
#include "platform/Device.h"
#include "support/Game.h"

using namespace Novaru::Global::Messages;

TEST(ScreenExtensions, NarrowAWidePhoneButLeaveADesktopWindowAlone) {
    using enum platform::DeviceType;
    // Each row is a device, the size set and the width expected at the end. 2400 by 1080 is wider
    // than 16:9 and shrinks to 1920 by 1080 on a phone, while 2048 by 1536 is 4:3 and keeps its
    // width.
    const std::tuple<platform::DeviceType, glm::ivec2, int> CASES[] = {
        {Handheld, {2400, 1080}, 1920}, {Handheld, {2048, 1536}, 2048}, {Desktop, {2400, 1080}, 2400}};
    for (const auto& [device, size, width] : CASES) {
        Game game;
        auto& resolutions = game.Heard<ResolutionChangedMessage>();
        platform::Device().type = device;
        game.Get<engine::Screen>().SetSize(size);
        // Two frames are too soon for the announcement in any row. The twenty that follow are
        // enough for it, so an empty list then means that the phone's width was never announced.
        game.RunFrames(2);
        EXPECT_TRUE(resolutions.empty());
        game.RunFrames(20);
        EXPECT_EQ(game.Get<engine::Screen>().Width(), width);
        EXPECT_EQ(resolutions.empty(), width == 1920) << "a phone's picture is never wider, not for a frame";
    }
}

TEST(ScreenExtensions, AnnounceEachChangeOfTheWindowModeOnce) {
    Game game;
    auto& modes = game.Heard<WindowModeChangedMessage>();
    for (bool isFullScreen : {true, false}) {
        game.Get<engine::Screen>().SetFullScreen(isFullScreen);
        game.RunFrames(10);
    }
    EXPECT_EQ(modes.size(), 2u);
}

TEST(ScreenExtensions, ASceneThatAsksGetsTheFirstResolutionInTheNativeShape) {
    // The size set before the first frame counts as the native one, and the later 800 by 600 must
    // give way to it once the scene loads. 2340 by 1080 comes back narrowed to 1920, 1600 by 1200
    // unchanged.
    for (const auto& [first, width] : {std::pair{glm::ivec2(2340, 1080), 1920}, {{1600, 1200}, 1600}}) {
        Game game;
        auto& screen = game.services.Get<engine::Screen>();
        screen.SetSize(first);
        game.RunFrames();
        screen.SetSize({800, 600});
        game.Load("scene: ScreenExtensionBattle isNeedToCorrectResolution=true");
        game.RunFrames(2);
        EXPECT_EQ(screen.Size(), glm::ivec2(width, first.y));
    }
}

TEST(ScreenExtensions, LayoutsFollowTheScreensHeightWithTheirLowerEdge) {
    Game game;
    auto& list = game.Show("list size=400,600: ResolutionDependentLayoutResizer layoutsToResize=self");
    game.Get<engine::Screen>().SetSize({1920, 1200});
    game.RunFrames(5);
    // From 300 down to -420 is 720 units, 120 more than the 600 the list was given. The upper edge
    // stays at half of those 600, so the lower one takes the whole growth.
    EXPECT_EQ(ui::RectOf(list).min.y, -420);
    EXPECT_EQ(ui::RectOf(list).max.y, 300);
}

TEST(SkyboxRotator, TurnsTheSkyAndStartsAnewAfterAFullTurn) {
    Stage stage;
    const auto& sky = stage.Load("sky: SkyboxRotator rotationSpeed=50 rotationAmount=358.5");
    stage.RunFrames(2);
    // Two frames add one degree to the starting 358.5. The next frame completes the turn, and the
    // angle must begin again at 0 instead of running past 360.
    EXPECT_NEAR(sky.Angles().y, 359.5, .01);
    stage.RunFrames();
    EXPECT_NEAR(sky.Angles().y, 0, .01);
}

TEST(EasyCamera, SeesWhatTheOtherCameraSees) {
    Stage stage;
    auto& yard = stage.Load(R"(yard
  own: Camera, EasyCamera
  other at=1,2,3 rotation=0,90,0: Camera fieldOfView=33 orthographicSize=7
  blind: EasyCamera)");
    const auto &other = yard.Below<engine::Camera>("other"), &own = yard.Below<engine::Camera>("own");
    // One receiver has a camera to copy into and the other has none, which must end in a single
    // log line and not in a failure.
    for (const char* name : {"own", "blind"}) yard.Below<EasyCamera>(name).Set(other);
    EXPECT_EQ(own.WorldToViewport({9, 2, 3}), other.WorldToViewport({9, 2, 3}));
    EXPECT_EQ(own.Owner().WorldPosition(), glm::vec3(1, 2, 3));
    EXPECT_EQ(stage.Logged("blind doesn't contain Camera component!"), 1);
}
