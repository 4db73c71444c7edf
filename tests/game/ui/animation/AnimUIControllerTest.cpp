/*
 * Runs animated objects for a set time and reads one property, such as height or angle, to tell
 * which animation is playing and how far it is. Controllers are started by code, by themselves, by
 * another controller or by the pointer, and they stop for a hidden object or a VIP. A height or
 * angle of 0 means at rest, because the objects start there and are put back when an animation
 * ends or is stopped.
 */
#include "game/ui/animation/AnimUIController.h"

#include "game/state/profile/ProfileInfo.h"
#include "support/Game.h"

using AnimUI::AnimUIController;

namespace {
using Reader = float (*)(const engine::SceneObject& object);
float Alpha(const engine::SceneObject& object) { return object.Get<ui::Sprite>()->Color().a; }
float Height(const engine::SceneObject& object) { return object.Position().y; }
float Angle(const engine::SceneObject& object) { return object.Angles().z; }
float Scale(const engine::SceneObject& object) { return object.Scale().x; }
}  // namespace

TEST(AnimUIController, PlaysEachKindOfStepAndPutsItsTargetBack) {
    // Each step lasts one second and is read after half of it and again after 1.2 seconds. The
    // colour's last two digits, 66, are an alpha of 102 / 255 = .4, to which Blink returns;
    // GradientBlink ends at 0 instead. Angles are read from 0 to 360, so a turn of -10 shows as
    // 350.
    const struct {
        std::string_view step;
        Reader read;
        float halfWay, atRest, tolerance;
    } CASES[] = {
        {"Blink", Alpha, 1, .4f, .05f},
        {"Blink Reverse=true", Alpha, 0, .4f, .05f},
        {"GradientBlink", Alpha, .3f, 0, .03f},
        {"Rotator", Angle, 180, 0, 15},
        {"Shake", Angle, 10, 0, 1},
        {"Shake Reverse=true", Angle, 350, 0, 1},
        {"Bounce", Height, 10, 0, 1},
        {"Bounce Reverse=true", Height, -10, 0, 1},
        {"Scaling", Scale, 1.2f, 1, .02f},
    };
    Game game;
    for (auto& [step, read, halfWay, atRest, tolerance] : CASES) {
        auto& arrow =
            game.Show(fmt::format("arrow: Sprite image=next color=#FFFFFF66, AnimUIController\n"
                                  "  + animations Target=self Duration=1 Mode={}",
                                  step));
        game.RunFrames();
        // The second run must look like the first, which fails if a run leaves its target
        // displaced.
        for (int time = 0; time < 2; ++time) {
            arrow.Get<AnimUIController>()->Run();
            game.Run(.5);
            EXPECT_NEAR(read(arrow), halfWay, tolerance) << step;
            game.Run(.7);
            EXPECT_NEAR(read(arrow), atRest, 1e-4f) << step;
            EXPECT_FALSE(arrow.Get<AnimUIController>()->IsRunning());
        }
    }
}

TEST(AnimUIController, StartsAfterItsDelaysAndLeadsOthers) {
    Game game;
    auto& page = game.Show(R"(
page
  can: AnimUIController isAutomatically=true isCyclic=true randomStart=true customStart=2
    + animations Target=self Mode=Blink Duration=0.1
    + animations Target=self Mode=Bounce Duration=0.4
  follower: AnimUIController runWithOtherAnimation=can
    + animations Target=self Mode=Bounce Duration=1
  idle: AnimUIController isAutomatically=true isCyclic=true)");
    auto &can = page.Below<AnimUIController>("can"), &follower = page.Below<AnimUIController>("follower");
    // The custom delay of 2 has to pass first, and the random one may add to it, so nothing plays
    // yet.
    game.Run(2);
    EXPECT_FALSE(can.IsRunning() || follower.IsRunning());
    // The object has no sprite to blink. This is logged once, and the other step still plays.
    EXPECT_EQ(game.Logged("UiKitSprite в объекте: can"), 1);
    game.Run(6);
    EXPECT_TRUE(can.IsRunning());
    // Waits for a moment when the leader is high up, so that Stop has something to put back.
    game.RunUntil([&] { return Height(can.Owner()) > 9 && follower.IsRunning(); }, 2);
    can.Stop();
    // Longer than the follower's one second: it finishes its run and is not started again.
    game.Run(1.5);
    EXPECT_EQ(Height(can.Owner()), 0);
    EXPECT_FALSE(follower.IsRunning());
    // Without steps there is nothing to run, even for an automatic cyclic controller.
    EXPECT_FALSE(page.Below<AnimUIController>("idle").IsRunning());
}

TEST(AnimUIController, GivesWayToTheOneThatPlaysUnderThePointer) {
    Game game;
    auto& can = game.Show(R"(
can size=50,50: TouchItem
  : AnimUIController onHover=true isCyclic=true turnOffOtherAnimation=true
    + animations Target=self Mode=Shake Duration=1
  : AnimUIController isAutomatically=true isCyclic=true
    + animations Target=self Mode=Bounce Duration=1)");
    // The object reaches 25 to each side, so 100 is outside. The last round shows that the
    // automatic animation comes back once the pointer has left.
    for (bool isAbove : {false, true, false}) {
        game.Get<ui::Interface>().Hover({isAbove ? 0 : 100, 0});
        game.Run(.3);
        EXPECT_EQ(Angle(can) > 1, isAbove);
        EXPECT_EQ(Height(can) > 0, !isAbove);
    }
}

TEST(AnimUIController, PlaysWhileAnObjectIsShownButNeverForAVip) {
    constexpr std::string_view CAN = R"(
can: AnimUIController isAutomatically=true isCyclic=true dontShowIfVip=true showWhileActiveThisObject=sign
  + animations Target=self Mode=Bounce Duration=1
  sign)";
    Game game;
    auto& can = game.Show(CAN);
    game.Run(.3);
    EXPECT_GT(Height(can), 0);
    // Hiding the sign stops the animation in the middle of a bounce and puts the object back.
    can.Below("sign")->SetActive(false);
    game.RunFrames();
    EXPECT_EQ(Height(can), 0);

    game.Get<ProfileInfo>().SetIsPlayerVIP(true);
    auto& silent = game.Show(CAN);
    // For a VIP even a direct call starts nothing.
    silent.Get<AnimUIController>()->Run();
    game.Run(.3);
    EXPECT_EQ(Height(silent), 0);
}
