/*
 * Moves a unit through trigger zones and checks which pooled effects play around it, where they
 * are and when they end. The fixture loads a unit and a row of zones along x, and MoveTo sets the
 * unit down in one of them and lets time pass. The puddle test does the same with a real battle
 * and moves the zone instead of the soldier.
 */
#include "game/features/effects/IUnitBody.h"
#include "game/features/effects/ParticleEffect.h"
#include "game/features/effects/PoolManager.h"
#include "support/Battle.h"

using engine::SceneObject;

// The box is longer in z than in x and the unit is turned by 90 degrees, so effects placed without
// regard to the turn would miss the expected points.
struct BoxUnit : engine::Component, IUnitBody {
    engine::Bounds BodyMeshBounds() const override { return {{}, {2, 2, 4}}; }
};
COMPONENT(BoxUnit);

namespace {

std::vector<ParticleEffect*> PlayingIn(Game& game) {
    auto effects = game.scenes.FindAll<ParticleEffect>();
    // The search also finds idle effects that wait in their pool.
    std::erase_if(effects, [](const ParticleEffect* effect) { return !effect->IsPlaying(); });
    return effects;
}

/// The marsh is two overlapping colliders, from x = 8 to 12 and from 11 to 15.
struct EffectTriggerTest : testing::Test, Game {
    EffectTriggerTest() {
        // The marsh keeps its settings on the parent of its two tagged colliders, and gravel has
        // them on its own object. The untagged zone lacks the tag and the bare one the settings,
        // so neither may start anything.
        Load(R"(
marsh: TriggerSettings pointCount=2 effects=Effects/Smoke,Effects/Smoke position=1,-1,1 offset=0,-0.5,0,0,0,3
  west at=10,0,0 tag=Trigger: BoxCollider isTrigger=true size=4,4,4
  east at=13,0,0 tag=Trigger: BoxCollider isTrigger=true size=4,4,4
  untagged at=30,0,0: BoxCollider isTrigger=true size=4,4,4
bare at=40,0,0 tag=Trigger: BoxCollider isTrigger=true size=4,4,4
gravel at=50,0,0 tag=Trigger: BoxCollider isTrigger=true size=4,4,4, TriggerSettings pointCount=1 effects=Effects/Dust
)");
    }
    void MoveTo(float x, double seconds = .1) {
        unit.SetPosition({x, 0, 0});
        // Qualified because testing::Test has a Run of its own, which would make the plain name
        // ambiguous.
        Game::Run(seconds);
    }
    std::vector<ParticleEffect*> Playing() { return PlayingIn(*this); }

    SceneObject& unit =
        Load("unit rotation=0,90,0: BoxUnit, EffectTrigger, RigidBody isKinematic=true, SphereCollider");
};

TEST_F(EffectTriggerTest, KeepsAZonesEffectsAroundTheUnitUntilItHasLeftAllOfIt) {
    for (float x : {30.f, 40.f}) {
        MoveTo(x);
        EXPECT_THAT(Playing(), testing::IsEmpty());
    }
    // At 9 the unit is in the west collider, at 11.5 in both and at 14 in the east one. Two
    // effects at the end mean that the second collider did not start a second set.
    for (float x : {9.f, 11.5f, 14.f}) MoveTo(x, 3);
    const auto effects = Playing();
    ASSERT_EQ(effects.size(), 2u);
    EXPECT_EQ(effects[0]->Owner().Parent()->Name(), "Effects parent");
    EXPECT_LT(glm::distance(effects[0]->Owner().WorldPosition(), {16, -.5f, -1}), 1e-3f);
    EXPECT_LT(glm::distance(effects[1]->Owner().WorldPosition(), {11, 0, 0}), 1e-3f);

    MoveTo(20, 3);
    EXPECT_THAT(Playing(), testing::IsEmpty());
    MoveTo(9);
    // The pool hands out the same two objects again, in the same order.
    EXPECT_EQ(Playing(), effects);
    unit.Destroy();
    Game::Run(3);
    EXPECT_THAT(Playing(), testing::IsEmpty());
}

TEST_F(EffectTriggerTest, LeavesAloneAnEffectThatHasEndedAndGoneToAnother) {
    MoveTo(50, 2);
    // The dust has ended by itself, so the pool gives the same object to the test, as it would to
    // another user.
    const auto dust = Pool::PoolManager::GetObject<ParticleEffect>("Effects/Dust");
    ASSERT_EQ(scenes.FindAll<ParticleEffect>().size(), 1u);
    dust->SetOrientation({1, 2, 3}, {1, 0, 0, 0});
    // Leaving the zone must neither move the effect nor return it to the pool, though the trigger
    // once started it.
    MoveTo(60);
    EXPECT_EQ(dust->Owner().WorldPosition(), glm::vec3(1, 2, 3));
    EXPECT_NE(Pool::PoolManager::GetObject<ParticleEffect>("Effects/Dust"), dust);
}

TEST(Puddle, SplashesAroundASoldiersFeetWhileHeIsInIt) {
    Battle battle;
    SceneObject& puddle = battle.Load("puddle: Maps/Puddle size=3,0.2,3");
    puddle.SetWorldPosition(battle.Me().Position() + glm::vec3(0, .1f, 0));
    battle.Run(.5);
    const auto splashes = PlayingIn(battle);
    ASSERT_EQ(splashes.size(), 1u);
    EXPECT_LT(glm::distance(splashes[0]->Owner().WorldPosition(), battle.Me().Position()), .05f);
    puddle.SetWorldPosition({0, 50, 0});
    battle.Run(2);
    EXPECT_THAT(PlayingIn(battle), testing::IsEmpty());
    EXPECT_THAT(battle.errors, testing::IsEmpty());
}

}  // namespace
