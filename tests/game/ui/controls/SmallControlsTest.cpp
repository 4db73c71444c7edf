/*
 * Covers small input helpers: counting quick presses, a button base class that finds its services,
 * a hand brake that is read statically, and a timer that destroys its object. The timing cases run
 * frames of chosen length, so the limits are tested from both sides.
 */
#include "engine/input/Input.h"
#include "game/ui/controls/AbstractClassForButtons.h"
#include "game/ui/controls/HandBrakeButton.h"
#include "game/ui/controls/InputWrapper.h"
#include "support/Game.h"

struct PlainControl : AbstractClassForButtons {
    ui::Rect Coord() const override { return {}; }
    // Exposes the inherited pointer as a bool, so the test can tell from outside whether the base
    // class has found the service.
    bool NeedDeadzone() const override { return bool(_networkProcessor); }
};
COMPONENT(PlainControl);

TEST(InputWrapper, CountsPressesUpToAQuarterOfASecondApart) {
    // Pauses before the presses. Exactly .25 still counts and .26 does not. The press after .1 is
    // the third in a row and still passes as a double.
    const std::pair<double, bool> CASES[] = {{10, false}, {.2, true}, {.3, false},
                                             {.25, true}, {.1, true}, {.26, false}};
    Game game;
    game.RunFrames();
    for (const auto& [pause, isDouble] : CASES) {
        // Half the pause runs before the tap and half after it, so consecutive presses are seen
        // one full pause apart. The first half also shows that a frame without a press reports
        // none.
        game.loop.RunFrame(pause / 2);
        EXPECT_FALSE(InputWrapper::GetButtonDown("Back", 1));
        engine::Input::Current().Player().Tap("Back");
        game.loop.RunFrame(pause / 2);
        EXPECT_EQ(InputWrapper::GetButtonDown("Back", 2), isDouble) << pause;
    }
}

TEST(AbstractClassForButtons, FindsItsServicesInTheGame) { EXPECT_TRUE(Game().Add<PlainControl>().NeedDeadzone()); }

TEST(HandBrakeButton, IsPressedWhileAFingerLiesOnIt) {
    Stage stage;
    engine::SceneObject& button = stage.Show("brake: BattleButton, HandBrakeButton btnHandBrake=self");
    stage.Press(0, {0, 0});
    EXPECT_TRUE(HandBrakeButton::IsPressed());
    stage.Get<ui::Interface>().Release(0);
    EXPECT_FALSE(HandBrakeButton::IsPressed());
    button.DestroyNow();
    // The static query needs a living button: once that is destroyed it throws instead of
    // answering false.
    EXPECT_ANY_THROW(HandBrakeButton::IsPressed());
}

TEST(LifeDestroyTimer, CountsGameTime) {
    Stage stage;
    // At half speed a lifetime of 2 takes 4 seconds of running: the object is there after 3.9 and
    // gone after 4.1.
    engine::Time().scale = .5;
    const engine::Ref<engine::SceneObject> spark = &stage.Load("spark: LifeDestroyTimer lifeTime=2");
    stage.Run(3.9);
    EXPECT_TRUE(spark);
    stage.Run(.2);
    EXPECT_FALSE(spark);
}
