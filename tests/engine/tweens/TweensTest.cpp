#include "engine/tweens/Tweens.h"

#include "support/Stage.h"

using namespace engine;

namespace {

struct Tweens : testing::Test, Stage {
    SceneObject& box = Load("box at=2,0,0");
    std::string calls;

    float X() const { return box.Position().x; }
    Tween MoveTo(float x, float seconds) { return tweens::Move(box, {x, 0, 0}, seconds).SetEase(Ease::Linear); }
    Callback<> Note(char letter) {
        return On([this, letter] { calls += letter; });
    }
    void Wait(double seconds) { Stage::Run(seconds); }
};

TEST_F(Tweens, EaseOutAfterTheirDelayFromWhereTheValueIsThen) {
    const Tween move = tweens::Move(box, {8, 0, 0}, 1).SetDelay(.5f).SetRelative().OnComplete(Note('e'));
    Wait(.4);
    box.SetPosition({1, 0, 0});
    Wait(.6);
    EXPECT_NEAR(X(), 7, 1e-4f);
    Wait(.5);
    EXPECT_EQ(X(), 9);
    EXPECT_EQ(calls, "e");
    EXPECT_FALSE(move.IsRunning());
}

TEST_F(Tweens, StoppingLeavesTheValueAndCompletingReachesTheGoal) {
    const Tween stopped = MoveTo(4, 1).OnComplete(Note('s'));
    Wait(.5);
    stopped.Stop();
    stopped.Complete();
    Wait(1);
    EXPECT_NEAR(X(), 3, 1e-4f);

    const Tween completed = MoveTo(10, 1).SetDelay(5).OnComplete(Note('c'));
    completed.Complete();
    EXPECT_EQ(X(), 10);
    completed.Complete();
    MoveTo(5, NAN);
    Wait(7);
    EXPECT_EQ(X(), 5);
    EXPECT_EQ(calls, "c");
}

TEST_F(Tweens, ALongFrameMissesNoLoop) {
    MoveTo(4, .1f).SetLoops(4, LoopType::Yoyo).OnStep(Note('s')).OnComplete(Note('e'));
    loop.RunFrame(.325);
    EXPECT_NEAR(X(), 3.5f, 1e-4f);
    EXPECT_EQ(calls, "sss");
    loop.RunFrame(.3);
    EXPECT_EQ(X(), 2);
    EXPECT_EQ(calls, "sssse");
}

TEST_F(Tweens, ASequencePlaysItsPartsInOrderAndRepeats) {
    for (LoopType type : {LoopType::Restart, LoopType::Yoyo}) {
        box.SetPosition({2, 0, 0});
        box.SetScale(glm::vec3(1));
        calls.clear();
        const Tween sequence = Sequence(box)
                                   .Append(MoveTo(4, 1))
                                   .Join(tweens::Scale(box, glm::vec3(3), .5f))
                                   .AppendCallback(Note('a'))
                                   .AppendInterval(1)
                                   .Append(MoveTo(8, 1))
                                   .SetLoops(Tween::ENDLESS, type);
        const bool isYoyo = type == LoopType::Yoyo;
        Wait(.5);
        EXPECT_EQ(box.Scale().x, 3);
        for (float expected : {3.f, 4.f, 6.f, isYoyo ? 6.f : 3.f, 4.f, isYoyo ? 3.f : 6.f, 3.f}) {
            EXPECT_NEAR(X(), expected, 1e-3f);
            Wait(1);
        }
        EXPECT_EQ(calls, isYoyo ? "aa" : "aaa");
        sequence.Complete();
        EXPECT_EQ(X(), 8);
    }
}

TEST_F(Tweens, EndWithTheirOwnerOrFromTheirOwnCallback) {
    Tween sequence;
    sequence =
        Sequence(box).AppendCallback(On([&] { sequence.Complete(); })).Append(MoveTo(9, 1)).OnComplete(Note('c'));
    RunFrames();
    EXPECT_EQ(X(), 9);
    const Tween move = MoveTo(4, .1f).SetLoops(3).OnStep(On([&] { box.DestroyNow(); })).OnComplete(Note('e'));
    Wait(1);
    EXPECT_FALSE(move.IsRunning());
    EXPECT_EQ(calls, "c");
    EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(Tweens, SpinAsTheNumbersSayAndTurnTheShortWay) {
    const auto expectPitch = [&](float degrees) { EXPECT_LT(Angle(box.Rotation(), FromEuler({degrees, 0, 0})), .2f); };
    tweens::Spin(box, {3720, 0, 0}, 1).SetRelative().SetEase(Ease::Linear);
    Wait(.1);
    expectPitch(372);
    Wait(1);
    tweens::Spin(box, {340, 0, 0}, 1).SetEase(Ease::InOutQuad);
    Wait(.5);
    expectPitch(230);
    Wait(.5);
    tweens::Turn(box, {40, 0, 0}, 1).SetEase(Ease::InOutSine);
    Wait(.5);
    expectPitch(10);
}

TEST_F(Tweens, TypeAndTintALabelWhileTheGameStands) {
    auto& label = *Show("label: TextMesh text=> color=#000000").Get<ui::TextMesh>();
    loop.clock.scale = 0;
    MoveTo(9, .1f);
    Sequence(label)
        .Append(tweens::Type(label, "Привет", 1).SetRelative().SetEase(Ease::Linear))
        .Join(tweens::Tint(label, {1, 0, 0}, 1))
        .Append(tweens::Fade(label, 0, 1))
        .SetUnscaled();
    Wait(.5);
    EXPECT_EQ(label.Text(), ">При");
    EXPECT_NEAR(label.Color().r, .75f, 1e-3f);
    Wait(2);
    EXPECT_EQ(glm::vec4(label.Color()), glm::vec4(1, 0, 0, 0));
    EXPECT_EQ(X(), 2);
}

}  // namespace
