/*
 * Takes effects from the pools, lets them play and checks which objects come back, in what order
 * and how many were made. An effect that has ended becomes available again without being returned
 * by hand. Counting the children of a pool's parent shows whether an object was reused or added.
 * The later tests cover bad arguments and pools that are used while their scene is being
 * destroyed.
 */
#include "engine/particles/ParticleSystem.h"
#include "game/features/effects/AnimationEffect.h"
#include "game/features/effects/ParticleEffect.h"
#include "game/features/effects/PoolManager.h"
#include "support/Game.h"
#include "support/Sketched.h"

using engine::ParticleSystem;
using Pool::PoolManager;

/// Takes an effect in its last moment.
struct LastWords : engine::Component {
    void OnDestroyed() override {
        // In the scene test Sparks has been pre-warmed by then and Dust has not, so both a filled
        // pool and a missing one are asked for.
        for (const char* path : {"Effects/Sparks", "Effects/Dust"})
            PoolManager::GetObject<VFX::Effect>(path)->SetOrientation({1, 2, 3}, {1, 0, 0, 0});
    }
};
COMPONENT(LastWords);

namespace {

// With waitForEnd false, an effect that is still playing may be handed out again, as the muzzle
// flash test needs.
auto Take(std::string_view path = "Effects/Sparks", bool waitForEnd = true) {
    return PoolManager::GetObject<ParticleEffect>(path, waitForEnd);
}

TEST(Pools, HandOutTheObjectThatHasBeenIdleLongest) {
    Game game;
    const std::array taken{Take(), Take(), Take()};
    EXPECT_EQ(game.Find("Pool_Effects/Sparks").Children().size(), 3u);
    // Object 1 is returned twice but may be queued only once. Object 0 is destroyed while idle and
    // has to be skipped, so the takes give 1, 2 and then a new one.
    for (int index : {1, 1, 0, 2}) PoolManager::ReturnObject(*taken[index], "Effects/Sparks");
    taken[0]->Owner().Destroy();
    EXPECT_EQ(Take(), taken[1]);
    EXPECT_EQ(Take(), taken[2]);
    const auto fresh = Take();
    EXPECT_THAT(taken, testing::Not(testing::Contains(fresh)));
    game.Run(1);
    EXPECT_THAT((std::array{Take(), Take(), Take()}), testing::UnorderedElementsAre(taken[1], taken[2], fresh));
}

TEST(Pools, ArePreWarmedOnceAndQuietly) {
    Game game;
    PoolManager::PreWarm("", 5);
    PoolManager::PreWarm("Effects/Smoke", 5);
    // The pool exists already, so this adds nothing: the five takes below use up the first five
    // objects, and the parent still has five children.
    PoolManager::PreWarm("Effects/Smoke", 9);
    game.Run(1);
    auto& parent = Take("Effects/Smoke")->Owner().Top();
    // No particles yet: warming must not have let the smoke emit.
    for (int i = 0; i < 4; ++i) EXPECT_EQ(Take("Effects/Smoke")->Owner().Get<ParticleSystem>()->Count(), 0);
    EXPECT_EQ(parent.Children().size(), 5u);
    EXPECT_EQ(game.Logged("given path is null"), 0);
}

TEST(Pools, TenShotsInOneFrameGiveTenFlashesAtTenPlaces) {
    Game game;
    engine::Ref<ParticleEffect> flash;
    for (int shot = 0; shot < 10; ++shot) {
        flash = Take("Effects/MuzzleFlash", false);
        flash->SetOrientation({shot * 10, 0, 0}, {1, 0, 0, 0});
    }
    game.RunFrames();
    // All ten shots shared one object, and moving it must leave the stars of earlier shots where
    // they were.
    EXPECT_EQ(flash->Owner().Parent()->Children().size(), 1u);
    const auto& stars = *flash->Owner().Get<ParticleSystem>();
    EXPECT_EQ(stars.Count(), 10);
    std::set<int> places;
    // Rounding brings the corners of one small star to the same number, so the set holds one entry
    // for each place.
    for (const auto& vertex : Sketched(stars).vertices) places.insert(engine::RoundToInt(vertex.position.x));
    EXPECT_THAT(places, testing::ElementsAre(0, 10, 20, 30, 40, 50, 60, 70, 80, 90));
    EXPECT_GT(stars.WorldExtent().min.y, -2);
}

TEST(Pools, EachEffectOfTheLookShowsSomethingAndEnds) {
    Game game;
    for (std::string name : {"MuzzleFlash", "Sparks", "Dust", "Smoke", "Blast"}) {
        const auto effect = Take("Effects/" + name);
        game.RunFrames(2);
        EXPECT_FALSE(Sketched(*effect->Owner().Get<ParticleSystem>()).indices.empty()) << name;
        // Smoke is stopped by hand; the others have to end by themselves in the three seconds.
        // Getting the same object again proves that it went back to its pool.
        if (name == "Smoke") effect->Stop();
        game.Run(3);
        EXPECT_EQ(Take("Effects/" + name), effect) << name;
    }
}

TEST(Pools, AnAnimationEffectPlaysItsClipOnceForEachUse) {
    Game game;
    for (int use = 0; use < 2; ++use) {
        const auto ring = PoolManager::GetObject<AnimationEffect>("Effects/Ring");
        game.Run(.5);
        // The second use has to start the clip afresh, so the rim is half way at 0.5 s both times.
        EXPECT_NEAR(ring->Owner().Child("rim")->Position().x, 5, .01f);
        game.Run(.6);
        EXPECT_FALSE(ring->IsPlaying());
        EXPECT_EQ(ring->Owner().Parent()->Children().size(), 1u);
    }
    game.Load("bare: AnimationEffect");
    EXPECT_EQ(game.Logged("there is no Animation component attached"), 1);
}

TEST(Pools, SayWhatIsWrong) {
    Game game;
    EXPECT_FALSE(Take(""));
    EXPECT_EQ(game.Logged("PoolManager: given path is null"), 1);
    EXPECT_THROW(Take("Effects/Nothing"), std::runtime_error);
    // Two complaints come from this line: the loaded effect has no particle system, and nothing
    // was ever taken under that key.
    PoolManager::ReturnObject(*game.Load("bare: ParticleEffect").Get<ParticleEffect>(), "Elsewhere");
    EXPECT_EQ(game.Logged("there is no ParticleSystem component attached"), 1);
    EXPECT_EQ(game.Logged("Pool Manager: there is no pool at given key: Elsewhere"), 1);
}

TEST(Pools, OutliveNoSceneAndBearItsEnd) {
    Game game;
    // Each load ends the scene before it, so the third is there to destroy the second. LastWords
    // then takes effects with and without a PoolManager placed in the scene.
    for (const char* text : {"a: PoolManager\nb: LastWords", "b: LastWords", "empty"}) {
        game.scenes.Load("Yard", engine::Template::FromText("Yard.scene", text));
        game.RunFrames();
        PoolManager::PreWarm("Effects/Sparks", 2);
        const auto effect = Take();
        EXPECT_TRUE(effect->IsPlaying());
        // Just the two pre-warmed objects: what LastWords took while the old scene ended has not
        // ended up in the new pool.
        EXPECT_EQ(effect->Owner().Parent()->Children().size(), 2u);
    }
    EXPECT_EQ(game.Logged("LastWords"), 0);
}

}  // namespace
