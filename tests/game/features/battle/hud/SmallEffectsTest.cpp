/*
 * Tries out small scene components one at a time: slides, a click sound, a prop that crashes, a
 * prop that falls, a pulsing light and a stepped texture. Each test builds its objects from a
 * short scene text, lets a set time pass and compares position, sound, physics or material with
 * worked-out values. The run times are chosen to fall just before or after a change, so they
 * belong together with the parameters in the scene text.
 */
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/light/Light.h"
#include "engine/physics/RigidBody.h"
#include "engine/sound/AudioClip.h"
#include "game/features/battle/input/Throttle.h"
#include "game/features/sound/AudioDispatcher.h"
#include "support/Battle.h"
#include "support/Places.h"

using namespace engine;

TEST(SmallEffects, AnObjectSlidesInWhenShownOrOnItsEvent) {
    Stage stage;
    auto& panel =
        stage.Show("panel at=0,50: SmoothTransformPosition deltaStartpos=0,-200,0 activateOnEvent=true id=TeamWin");
    // The offset is added to the place in the scene text: 50 - 200 = -150.
    EXPECT_THAT(panel, LiesAt(0, -150));
    stage.Run(.3);
    panel.SetActive(false);
    stage.Run(1);
    // Hidden 0.3 s into its slide, the panel is back at its start and stays there while hidden.
    EXPECT_THAT(panel, LiesAt(0, -150));
    panel.SetActive(true);
    stage.Run(.75);
    EXPECT_THAT(panel, LiesAt(0, 50));
    Dispatcher::SendLocalEvent(EventId::TeamWin, nullptr);
    EXPECT_THAT(panel, LiesAt(0, -150));

    // The preference must be set before the box is shown, since it decides whether the box slides
    // at all.
    stage.preferences.SetInt("ScoresBoxState", 1);
    EXPECT_THAT(stage.Show("box: SmoothTransformPosition deltaStartpos=0,-200,0 deactivateOnPPkey=true"), LiesAt(0, 0));
}

TEST(SmallEffects, AnObjectSlidesInFromTheEndOfAListAtItsSpeed) {
    Stage stage;
    auto& row = stage.Show(R"(
row: SmoothTransformPositionWithScrollArea startPositionDirection=0,-5,0 moveSpeed=300
  scrollArea size=100,100: List
)");
    row.Below<ui::ScrollArea>("scrollArea").SetContentLength(600);
    // The start is the content's length, 600, along the direction; the 5 in the direction does not
    // scale it. At 300 per second the way takes 2 s, so the checks at 1.8 and 2.05 s lie on either
    // side of the arrival.
    EXPECT_THAT(row, LiesAt(0, -600));
    stage.Run(1.8);
    EXPECT_LT(row.Position().y, -1);
    stage.Run(.25);
    EXPECT_THAT(row, LiesAt(0, 0));
}

TEST(SmallEffects, AClickSoundsOncePerActivation) {
    Battle battle;
    auto& button =
        battle.Show("button: TouchItem, SoundItem clickButtonSound=Sounds/Buying playOncePerActivation=true");
    const auto clip = AudioClip::Load("Sounds/Buying");
    const auto sounds = [&] {
        // Stopped first, or the sound of an earlier click would count for this one.
        AudioDispatcher::Stop(clip);
        button.Get<ui::TouchItem>()->Click();
        return AudioDispatcher::IsPlaying(clip);
    };
    EXPECT_TRUE(sounds());
    EXPECT_FALSE(sounds());
    button.SetActive(false);
    button.SetActive(true);
    EXPECT_TRUE(sounds());
}

TEST(SmallEffects, ButtonsCrashAPropAndWorkAThrottle) {
    Stage stage;
    auto& prop = stage.Show(R"(
prop: CrashObject, Throttle
  defaultVersion: TouchItem click=Crash
  crashVersion active=false: TouchItem click=OnLowerThrottle
)");
    prop.Below<ui::TouchItem>("defaultVersion").Click();
    EXPECT_EQ(ShownBelow(prop), "crashVersion");
    prop.Below<ui::TouchItem>("crashVersion").Click();
    EXPECT_EQ(*Throttle::AccelerationValue, -1);
}

TEST(SmallEffects, AHeavyPropFallsOnlyAtAHardHit) {
    // The two speeds lie on either side of the limit of 5. In 0.6 s the ball could go 2.4 or 3.6
    // m, enough to reach the prop 2 m away. A kinematic prop is one that has not been knocked
    // loose.
    for (const float speed : {4, 6}) {
        Stage stage;
        const auto& prop = *stage.Load("prop: RigidBody, BoxCollider, FallingObject").Get<RigidBody>();
        stage.Load("ball at=-2,0,0: RigidBody useGravity=false, SphereCollider")
            .Get<RigidBody>()
            ->SetVelocity({speed, 0, 0});
        stage.Run(.6);
        EXPECT_EQ(prop.IsKinematic(), speed < 5);
    }
}

TEST(SmallEffects, ALightPulsesAndASheetStepsThroughItsFrames) {
    Stage stage;
    const auto& light = *stage.Load("lamp: Light, PulsingRangeLight minRange=2 maxRange=6").Get<Light>();
    auto& sheet = stage.Load(
        "sheet at=1,2,3: MeshRenderer material=Materials/Item, Spritesheetplayer uvTieX=4 uvTieY=2, "
        "FX_TransmitObjectPositionToParticle");
    const Material& material = *sheet.Get<MeshRenderer>()->MaterialInstance();
    stage.Run(.25);
    EXPECT_EQ(material.FindTexture("_MainTex").offset, glm::vec2(.5, .5));
    // The matrix's last column holds the translation, here the object's position negated.
    EXPECT_EQ(material.Matrix("_LocalPos")[3], glm::vec4(-1, -2, -3, 1));
    stage.Run(3.74);
    EXPECT_EQ(material.FindTexture("_MainTex").offset, glm::vec2(.5, 0)) << "it has stopped at its last frame but one";
    // After 3.99 s at 1 per second the range is 2 + 3.99 = 5.99. It turns at 6, and 3 s later it
    // is about 6 - 2.99 = 3.01.
    EXPECT_NEAR(light.Range(), 6, .05);
    stage.Run(3);
    EXPECT_NEAR(light.Range(), 3, .05);
}
