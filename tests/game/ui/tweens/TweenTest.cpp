#include "game/ui/tweens/TweenBase.h"
#include "support/Places.h"

TEST(TweenScale, PopsToAnAbsoluteScaleAndBack) {
    Stage stage;
    auto& badge = stage.Load("badge scale=2: TweenScale");
    auto& tween = *badge.Get<NV::TweenBase>();
    tween.Play();
    stage.Run(.1);
    tween.Play();  // it goes on
    stage.Run(.16);
    EXPECT_NEAR(badge.Scale().x, 1.2f, .04f);
    stage.Run(.3);
    EXPECT_EQ(badge.Scale(), glm::vec3(2));
    EXPECT_FALSE(tween.IsTweenInProgress());

    tween.Play();
    stage.Run(.1);
    badge.SetActive(false);
    tween.Play();
    EXPECT_EQ(badge.Scale(), glm::vec3(2));
    EXPECT_FALSE(tween.IsTweenInProgress());
}

TEST(TweenBlink, BlinksUntilItIsStopped) {
    Stage stage;
    auto& sign = stage.Load(
        "sign: TweenBlink objectsToAnimate=lamp setToInitialStateAtStop=false restartIfInProgress=true\n  lamp");
    auto& tween = *sign.Get<NV::TweenBase>();
    EXPECT_EQ(ShownBelow(sign), "");
    tween.SetActiveAnimation(true);
    for (const char* shown : {"lamp", "", "lamp", ""}) {
        stage.Run(.2);
        EXPECT_EQ(ShownBelow(sign), shown);
        stage.Run(.18);
    }
    tween.Play();
    tween.SetActiveAnimation(false);
    stage.Run(.6);
    EXPECT_EQ(ShownBelow(sign), "lamp");

    auto& empty = *stage.Load("empty: TweenBlink").Get<NV::TweenBase>();
    empty.Play();
    EXPECT_FALSE(empty.IsTweenInProgress());
}

TEST(TweenShake, StaysWithinItsMagnitudeAndEndsAtItsPlace) {
    Stage stage;
    for (std::string_view type : {"Perlin", "Random", "Periodic"}) {
        auto& sign = stage.Load(fmt::format("sign at=5,6,7: TweenShake animationType={}", type));
        sign.Get<NV::TweenBase>()->Play();
        glm::vec3 farthest(0);
        for (int frame = 0; frame < 30; ++frame, stage.RunFrames())
            farthest = glm::max(farthest, glm::abs(sign.Position() - glm::vec3(5, 6, 7)));
        EXPECT_THAT(std::max(farthest.x, farthest.y), testing::AllOf(testing::Gt(.5f), testing::Le(10.001f))) << type;
        EXPECT_EQ(farthest.z, 0);
        EXPECT_EQ(sign.Position(), glm::vec3(5, 6, 7));
    }
}

TEST(ScaleTween, PulsesEachTimeThatItIsShown) {
    Stage stage;
    auto& icon = stage.Load("icon: ScaleTween startDelay=1");
    for (int time = 0; time < 2; ++time) {
        stage.Run(1);
        EXPECT_EQ(icon.Scale().x, 1);
        stage.Run(.1);
        EXPECT_NEAR(icon.Scale().x, .9f, .021f);
        stage.Run(.2);
        EXPECT_EQ(icon.Scale().x, 1);
        icon.SetActive(false);
        icon.SetActive(true);
    }
    auto& pressed = stage.Load("pressed: ScaleTween tweenDuration=0");
    stage.Run(1);
    EXPECT_EQ(pressed.Scale(), glm::vec3(.9f));
}

TEST(AnimationScale, WaitsThenPulsesAndIsRestoredWhenHidden) {
    Stage stage;
    auto& sign = stage.Load("sign: AnimationScale endValueScale=2,2,1 scalingDuration=1 delayTime=1");
    for (const auto [seconds, scale] : {std::pair{0.9, 1.f}, {0.6, 1.5f}, {1.25, 1.25f}}) {
        stage.Run(seconds);
        EXPECT_NEAR(sign.Scale().x, scale, .06f) << seconds;
    }
    sign.SetActive(false);
    stage.Run(1);
    EXPECT_EQ(sign.Scale(), glm::vec3(1));
}
