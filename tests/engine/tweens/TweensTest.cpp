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

TEST_F(Tweens, RepeatFromTheBeginningOrThereAndBack) {
    for (const LoopType type : {LoopType::Restart, LoopType::Yoyo}) {
        const bool isYoyo = type == LoopType::Yoyo;
        box.SetPosition({2, 0, 0});
        MoveTo(4, 1).SetLoops(2, type).OnComplete(Note('e'));
        Wait(.2);
        EXPECT_NEAR(X(), 2.4f, 1e-3f);
        Wait(1);
        EXPECT_NEAR(X(), isYoyo ? 3.6f : 2.4f, 1e-3f);
        Wait(1);
        EXPECT_EQ(X(), isYoyo ? 2 : 4);
    }
    const Tween endless = MoveTo(4, 1).SetLoops(Tween::ENDLESS).OnComplete(Note('c'));
    Wait(9.5);
    EXPECT_NEAR(X(), 3, 1e-3f);
    endless.Complete();
    EXPECT_EQ(X(), 4);
    EXPECT_EQ(calls, "eec");
}

TEST_F(Tweens, EndWithTheirOwnerOrFromTheirOwnCallback) {
    Tween number;
    const auto begin = [] { return 0.F; };
    const auto complete = [&](float value) {
        if (value < 1) number.Complete();
    };
    number = tweens::Number(box, begin, complete, 1, 1).OnComplete(Note('c'));
    RunFrames(2);
    EXPECT_FALSE(number.IsRunning());
    const auto destroy = [&](float) { box.DestroyNow(); };
    const Tween move = tweens::Number(box, begin, destroy, 1, .1f).OnComplete(Note('e'));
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
    tweens::Turn(box, {40, 0, 0}, 1).SetEase(Ease::InOutQuad);
    Wait(.5);
    expectPitch(10);
}

TEST_F(Tweens, TypeAndFadeALabel) {
    auto& label = *Show("label: TextMesh text=> color=#000000").Get<ui::TextMesh>();
    tweens::Type(label, "Привет", 1).SetRelative().SetEase(Ease::Linear);
    tweens::Fade(label, 0, 1).SetEase(Ease::Linear);
    Wait(.5);
    EXPECT_EQ(label.Text(), ">При");
    EXPECT_NEAR(label.Color().a, .5f, 1e-3f);
}

}  // namespace
