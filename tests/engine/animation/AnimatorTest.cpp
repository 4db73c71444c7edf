#include "engine/animation/Animator.h"

#include "engine/animation/Animation.h"
#include "support/Fuzz.h"
#include "support/Stage.h"

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {
std::vector<std::string> heard;

struct Puppet : Component {
    void Knock() { heard.emplace_back("knock"); }
    void Count(int number) { heard.push_back(std::to_string(number)); }
    void Vanish() { Owner().DestroyNow(); }
    float glow = 0;
};

struct StateWitness : StateBehaviour {
    void OnStateEnter(Animator&, const AnimatorStateInfo&) override { heard.emplace_back("enter"); }
    void OnStateUpdate(Animator&, const AnimatorStateInfo&) override { heard.emplace_back("update"); }
    void OnStateExit(Animator&, const AnimatorStateInfo&) override { heard.emplace_back("exit"); }
};

struct Animating : testing::Test, Stage {
    using Stage::Run;
    Animating() {
        std::filesystem::create_directories(folder.path / "animations");
        resources.LayOver(folder.path);
        heard.clear();
    }
    void Clip(std::string_view name, std::string_view text) {
        WriteFile(folder.path / fmt::format("animations/{}.clip", name), text);
    }
    SceneObject& LoadPuppet(std::string_view player) {
        return Load(fmt::format("puppet: {}, Puppet\n  arm at=0,5,0\n    hand\n  leg", player));
    }
    Animator& Play(std::string_view controller) {
        WriteFile(folder.path / "animations/Test.controller", controller);
        return *LoadPuppet("Animator controller=Test").Get<Animator>();
    }
    float X(std::string_view joint) { return Find(joint).Position().x; }

    ::TempFolder folder;
};
}  // namespace

COMPONENT(Puppet, glow, Knock, Count, Vanish);
COMPONENT(StateWitness);

TEST(KeyCurve, IsSmoothAroundALoopAndStraightWhereAsked) {
    const AnimationClip clip("test", "length 4\nloop\nplace a 0.5=0 straight 1.5=2 2=5 3=5");
    const KeyCurve& curve = clip.Tracks()[0].curve;
    EXPECT_FLOAT_EQ(curve.At(.75f).x, .5f);
    EXPECT_FLOAT_EQ(curve.At(2.5f).x, 5);  // no swing between equal keys
    EXPECT_NEAR(curve.At(0).x, curve.At(4).x, 1e-5);
    EXPECT_NEAR((curve.At(1.501f).x - 2) / .001, 2, .1);  // no kink where the straight part ends
}

TEST_F(Animating, AClipKeysJointsFieldsAndParametersAndLeavesTheRestToTheGame) {
    Clip("All",
         "place arm 0=0 straight 1=2,0,0\nturn arm 0=0 straight 1=0,540,0\nscale hand 0=3\n"
         "field self Puppet.glow 0=0 straight 1=8\nparameter grip 0=0.25");
    Animator& animator = Play("float grip=1\nlayer Base\nstate All clip=All");
    Find("leg").SetPosition({7, 0, 0});
    Run(.5);
    EXPECT_NEAR(X("arm"), 1, 1e-4);
    EXPECT_NEAR(Find("arm").Angles().y, 270, .01);
    EXPECT_EQ(Find("hand").Scale(), glm::vec3(3));
    EXPECT_NEAR(animator.Owner().Get<Puppet>()->glow, 4, 1e-3);
    EXPECT_EQ(animator.GetFloat("grip"), .25f);
    EXPECT_EQ(X("leg"), 7);
    EXPECT_THROW(animator.SetBool("grip", true), std::invalid_argument);
    animator.SetFloat("grip", NAN);
    animator.SetFloat("grip", NAN);
    EXPECT_EQ(Logged("not finite"), 1);
}

TEST_F(Animating, BlendsShareOnePhaseAndReportTheirVelocityInTheWorld) {
    Clip("Still", "loop\nplace leg 0=0");
    Clip("Ahead", "loop\nvelocity 0,0,2\nplace leg 0=4\nevent 0.5 Count 1");
    Clip("Aside", "length 3\nloop\nvelocity 2,0,0\nplace leg 0=8\nevent 1.5 Count 2");
    Animator& animator = Play(
        "float x y pace=2\nlayer Base\nstate Go blend=x,y speed=pace\n"
        "clip Still at=0,0\nclip Ahead at=0,1\nclip Aside at=1,0");
    animator.Owner().SetAngles({0, 90, 0});
    animator.SetFloat("x", .25f);
    animator.SetFloat("y", .5f);
    Run(.6);
    EXPECT_NEAR(X("leg"), 4, 1e-4);
    EXPECT_NEAR(animator.CurrentState().phase, .6 * 2 / 1.5, 1e-4);
    EXPECT_LT(glm::distance(animator.Velocity(), {2, 0, -1}), 1e-4);
    EXPECT_EQ(animator.Owner().Position(), glm::vec3(0));
    EXPECT_THAT(heard, ElementsAre("1"));
}

TEST_F(Animating, LayersReplaceOrAddForTheirJoints) {
    Clip("One", "place arm 0=1\nplace hand 0=1\nplace leg 0=1");
    Clip("Ten", "place hand 0=10\nplace leg 0=10");
    Play("layer A\nstate S clip=One\nlayer B joints=arm\nstate S clip=Ten\nlayer C adds\nstate S clip=One");
    RunFrames();
    EXPECT_THAT((std::array{X("arm"), X("hand"), X("leg")}), ElementsAre(2, 11, 2));
}

TEST_F(Animating, TransitionsWaitForConditionsAndExitTimesAndFade) {
    Clip("Raise", "place arm 0=10,5,0");
    Animator& animator = Play(
        "trigger go\nbool dead\ninteger kind\nlayer Base\nstate Idle\nstate Dead\n"
        "state Raise clip=Raise behaviours=StateWitness\ntransition any Dead if dead\n"
        "transition Idle Raise fade=0.2 if go kind=2 !dead\ntransition Raise Idle exit=1");
    animator.SetTrigger("go");
    Run(1);
    EXPECT_EQ(animator.CurrentState().shortHash, NameHash("Idle"));
    animator.SetInteger("kind", 2);  // the trigger has lasted
    Run(.1);
    EXPECT_EQ(animator.CurrentState().fullHash, NameHash("Base.Raise"));
    EXPECT_NEAR(X("arm"), 5, 1e-3);
    Run(1.5);
    EXPECT_EQ(Find("arm").Position(), glm::vec3(0, 5, 0));  // and is used up
    heard.erase(std::ranges::unique(heard).begin(), heard.end());
    EXPECT_THAT(heard, ElementsAre("enter", "update", "exit"));

    animator.SetBool("dead", true);
    Run(.5);
    EXPECT_EQ(animator.CurrentState().shortHash, NameHash("Dead"));
    EXPECT_NEAR(animator.CurrentState().phase, .5, 1e-4);
}

TEST_F(Animating, EachEventFiresOnceAndInOrderHoweverLongTheFrame) {
    Clip("Beat", "length 0.4\nloop\nevent 0.3 Count 3\nevent 0 Count 0\nevent 0.1 Count 1");
    Play("layer Base\nstate Beat clip=Beat");
    for (double seconds : {.25, .3, .001}) FrameLoop::Current().RunFrame(seconds);
    EXPECT_THAT(heard, ElementsAre("0", "1", "3", "0", "1"));
}

TEST_F(Animating, AnEventMayDestroyTheAnimatedObject) {
    Clip("End", "event 0 Vanish\nevent 0 Knock\nplace arm 0=1");
    const Ref<Animator> animator = &Play("layer Base\nstate End clip=End");
    RunFrames(2);
    EXPECT_FALSE(animator);
    EXPECT_TRUE(heard.empty() && errors.empty());
}

TEST_F(Animating, WhatIsUnknownIsRefusedWithFileAndLine) {
    for (std::string_view row : {"turn tail 0=1", "event 0 Bark", "parameter grip 0=1", "field self Puppet.hue 0=1"}) {
        Clip("Bad", fmt::format("# A comment\n\n{}", row));
        errors.clear();
        Play("layer Base\nstate Bad clip=Bad").Owner().Destroy();
        RunFrames(2);
        EXPECT_THAT(errors, ElementsAre(HasSubstr("animations/Bad.clip, line 3"))) << row;
    }
    for (std::string_view row : {"transition A B exit=1", "transition A A if wet", "state B clip=Absent", "state A",
                                 "state B speed=pace", "state B behaviours=Absent", "transition A A", "layer Empty"})
        EXPECT_THAT([&] { AnimatorController("text", fmt::format("layer Base\nstate A\n{}", row)); },
                    testing::ThrowsMessage<std::runtime_error>(HasSubstr("text, line 3")))
            << row;
}

TEST_F(Animating, AnAnimationPlaysFadesAndRunsBackwards) {
    Clip("Open", "place arm 0=0 straight 1=10\nevent 1 Knock");
    Clip("Wave", "loop\nplace arm 0=20");
    Animation& animation = *LoadPuppet("Animation clip=Open clips=Wave playsAutomatically=true").Get<Animation>();
    Run(.5);
    animation.Play();  // it goes on
    EXPECT_NEAR(animation.TimeOf("Open"), .5, 1e-4);
    Run(1);
    EXPECT_FALSE(animation.IsPlaying());
    EXPECT_EQ(X("arm"), 10);
    EXPECT_THAT(heard, ElementsAre("knock"));

    animation.SetSpeed("Open", -1);
    animation.Play("Open");
    Run(.2);
    EXPECT_NEAR(X("arm"), 8, 1e-3);
    animation.CrossFade("Wave", .4f);
    Run(.2);
    EXPECT_NEAR(X("arm"), 13, 1e-3);
    Run(.3);
    EXPECT_TRUE(animation.IsPlaying("Wave") && !animation.IsPlaying("Open"));
    animation.Stop();
    EXPECT_EQ(animation.TimeOf("Wave"), 0);
    EXPECT_THROW(animation.Play("Absent"), MissingObject);
}

FUZZ(AnimationClip, Read,
     "length 2\nloop\nvelocity 0,0,1\nplace a 0=1,2,3 straight 1=0 1.5=4\nfield a B.c 0=1\nevent 1 Count 2") {
    std::optional<AnimationClip> clip;
    try {
        clip.emplace("fuzz", input);
    } catch (const std::runtime_error&) {
        return;
    }
    for (const AnimationClip::Track& track : clip->Tracks())
        for (double phase : {-.3, 0., .4, 7.9}) EXPECT_TRUE(IsFinite(glm::vec3(track.curve.At(clip->TimeAt(phase)))));
}

FUZZ(AnimatorController, Read,
     "float x y=1\ntrigger go\nlayer A adds joints=hips\nstate S gait blend=x,y speed=y\nclip Soldiers/Stand at=0,0\n"
     "clip Soldiers/Aim at=0,1\nstate T clip=Soldiers/Aim\ntransition any T fade=0.1 exit=0 if !go x!=2 y>0") {
    const Resources resources;
    try {
        const AnimatorController controller("fuzz", input);
        for (const auto& layer : controller.Layers())
            for (const auto& transition : layer.transitions) EXPECT_LT(transition.to, layer.states.size());
    } catch (const std::runtime_error& refusal) {
        EXPECT_THAT(refusal.what(), HasSubstr("line"));
    }
}
