/*
 * Ticks small behaviour trees by hand and compares what ran, and with what result, against a short
 * string. Note leaves a letter in the fixture's trace, Fail always fails, and Tick adds the
 * initial of each result, so "aCbS" reads as two ticks. Branches keep their place between ticks,
 * which is why most cases go on past the first finish to see where the next round begins. The last
 * tests cover waiting, which needs the stage's clock, and leaves that act on engine objects.
 */
#include "engine/animation/Animator.h"
#include "game/features/battle/bots/tree/MoreNodes.h"
#include "support/Stage.h"

using namespace testing;
using Bots::BTState;
namespace tree = Bots::BehaviourTree;

namespace {
struct BehaviourTree : Test, Stage {
    Bots::BTNodePointer Note(char letter) {
        // The leaf holds a pointer to the fixture, so it must not be ticked after the fixture is
        // gone.
        return tree::Call([this, letter] { trace += letter; });
    }
    Bots::BTNodePointer Fail() {
        return tree::Condition([] { return false; });
    }
    /// The letters that were noted, each tick ending in the initial of its result.
    std::string Tick(Bots::BTNode& node, int times) {
        // Cleared on each call, while the node keeps its progress: a second call shows only the
        // new ticks of a round that may be half done.
        trace.clear();
        for (int tick = 0; tick < times; ++tick) {
            const BTState result = node.Tick();
            trace += engine::NameOf(result).front();
        }
        return trace;
    }
    std::string trace;
    bool holds = true;
};

TEST_F(BehaviourTree, EachBranchRunsItsChildrenByItsOwnRule) {
    // Each call gives a counter of its own, so a routine that is started again waits its two ticks
    // again.
    const auto twoSteps = [] {
        return [step = 0]() mutable { return ++step < 3 ? std::optional(BTState::Continue) : std::nullopt; };
    };
    // A Root runs on through its children within one tick, even past a failure, until one has to
    // wait. A Sequence or a Selector takes one child a tick and answers Continue while others
    // remain. After Terminate the Root answers A without running its children again.
    const std::tuple<Bots::BTNodePointer, int, const char*> cases[] = {
        {tree::Root()->OpenBranch({Note('a'), Fail(), Note('b')}), 2, "abSabS"},
        {tree::Root()->OpenBranch({Note('a'), tree::RunRoutine(twoSteps), Note('b')}), 4, "aCCbSaC"},
        {tree::Root()->OpenBranch({Note('a'), tree::Terminate(), Note('b')}), 2, "aAA"},
        {tree::Sequence()->OpenBranch({Note('a'), Note('b')}), 3, "aCbSaC"},
        {tree::Sequence()->OpenBranch({Note('a'), Fail(), Note('b')}), 3, "aCFaC"},
        {tree::Selector()->OpenBranch({Fail(), Note('a'), Note('b')}), 3, "CaSC"},
        {tree::Selector()->OpenBranch({Fail(), Fail()}), 2, "CF"},
        {tree::Repeat(2)->OpenBranch({Note('a'), Note('b')}), 5, "aCbCaCbSaC"},
        {tree::Repeat(0)->OpenBranch({Note('a')}), 1, "S"},
    };
    for (const auto& [node, ticks, expected] : cases) EXPECT_EQ(Tick(*node, ticks), expected);
}

TEST_F(BehaviourTree, AConditionalBranchFinishesItsStepsButALoopStartsAgain) {
    const auto branch = tree::If([&] { return holds; })->OpenBranch({Note('a'), Note('b')});
    const auto loop = tree::While([&] { return holds; })->OpenBranch({Note('a'), Note('b')});
    EXPECT_EQ(Tick(*branch, 1) + Tick(*loop, 3), "aCaCbCaC");
    holds = false;
    // The If had begun while the condition held, so it still runs its second step, and asks again
    // only at the next start.
    EXPECT_EQ(Tick(*branch, 2), "bSF");
    // The While asks before every step: it fails at once and forgets that b was next, so it then
    // begins with a.
    EXPECT_EQ(Tick(*loop, 1), "F");
    holds = true;
    EXPECT_EQ(Tick(*loop, 1), "aC");
}

TEST_F(BehaviourTree, ARandomSequenceDrawsEachChildByItsWeight) {
    // The fourth child has no weight of its own and counts as 1, so the sum is 4 and a and d are
    // each due in a quarter of 2000 ticks. The margin of 80 is about four standard deviations.
    const auto node = tree::RandomSequence({1, 0, 2})->OpenBranch({Note('a'), Note('b'), Note('c'), Note('d')});
    const std::string drawn = Tick(*node, 2000);
    EXPECT_NEAR(std::ranges::count(drawn, 'a'), 500, 80);
    EXPECT_EQ(std::ranges::count(drawn, 'b'), 0);
    EXPECT_NEAR(std::ranges::count(drawn, 'd'), 500, 80);
}

TEST_F(BehaviourTree, AWaitCountsFromItsFirstTickEachTime) {
    const auto wait = tree::Wait(.5f);
    for (int use = 0; use < 2; ++use) {
        // Named in full because the test class has a Run of its own. This second passes before the
        // first tick and must not count; after it, .46 is short of the half second and .46 + .06
        // is past it.
        Stage::Run(1);
        EXPECT_EQ(Tick(*wait, 1), "C");
        Stage::Run(.46);
        EXPECT_EQ(Tick(*wait, 1), "C");
        Stage::Run(.06);
        EXPECT_EQ(Tick(*wait, 1), "S");
    }
}

TEST_F(BehaviourTree, LeavesDriveAnAnimatorAndAnObject) {
    auto& soldier = Load("soldier: Soldiers/Ranger, Animator controller=Soldiers/Battle");
    auto& animator = *soldier.Get<engine::Animator>();
    const auto& states = animator.Controller()->Layers().front().states;
    EXPECT_EQ(Tick(*tree::WaitForAnimatorState(animator, states.front().name), 1), "S");
    EXPECT_EQ(Tick(*tree::WaitForAnimatorState(animator, states.back().name), 1), "C");
    // Never ticked, so the complaint must come from building the leaf. The shorter text is also
    // found just once, which shows that the two valid names raised none.
    tree::WaitForAnimatorState(animator, "Dance");
    EXPECT_EQ(Logged("The animator does not have state: Dance"), 1);
    EXPECT_EQ(Logged("The animator does not have state"), 1);

    tree::SetBool(animator, "isDead", true)->Tick();
    EXPECT_TRUE(animator.GetBool("isDead"));
    const auto hide = tree::SetActive(soldier, false);
    hide->Tick();
    EXPECT_FALSE(soldier.IsActive());
    EXPECT_EQ(hide->ToString(), "Set Active : soldier = False");
}
}  // namespace
