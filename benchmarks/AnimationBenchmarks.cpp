/*
 * Measures one frame of a scene in which ten animated soldiers walk with IK goals and a point to
 * look at. Loading and the choice of weights happen once, before the timed loop.
 */
#include "Aim.h"
#include "engine/animation/Animator.h"

namespace {
/// Ten soldiers walk diagonally, with their feet and hands placed by IK.
void PosingTenSoldiers(benchmark::State& state) {
    Bench bench;
    std::vector<engine::Animator*> animators;
    for (int i = 0; i < 10; ++i) {
        auto& soldier =
            bench.scenes.Root().Load("soldier: Soldiers/Ranger, Animator controller=Soldiers/Battle, IKController");
        auto& animator = *animators.emplace_back(soldier.Get<engine::Animator>());
        animator.SetFloat("xAxis", .4f);
        animator.SetFloat("yAxis", 1);
        animator.Goal(engine::IkGoal::LeftHand).SetWeights(1);
        animator.Goal(engine::IkGoal::RightHand).SetWeights(1);
        animator.SetLookAtPosition({0, 0, 50});
    }
    for (auto _ : state) {
        // The walk is applied by hand: a velocity divided by 60 is the way of one frame, which
        // matches the frame length passed below.
        for (engine::Animator* animator : animators)
            animator->Owner().SetPosition(animator->Owner().Position() + animator->Velocity() / 60.f);
        engine::FrameLoop::Current().RunFrame(1. / 60);
    }
}
}  // namespace

AIM(PosingTenSoldiers, Under, 0.03);
