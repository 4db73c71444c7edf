/*
 * Checks what a death does to both sides of a fight: the body of a remote victim, the player's own
 * fall and the camera that follows it. Each test builds a Fight, kills someone in it, lets game
 * time pass in steps and then reads unit, camera or received events. The steps matter, since
 * falling, vanishing and returning happen over time.
 */
#include "engine/physics/Physics.h"
#include "game/features/battle/camera/BattleCamera.h"
#include "game/features/battle/units/soldier/SoldierAnimator.h"
#include "support/Fight.h"

namespace {

float HeadHeight(const VehicleController& unit) {
    return unit.CritCollider()->Owner().WorldPosition().y - unit.Position().y;
}

// The ray starts 4 above the unit's origin and points straight down, so with no body in the way it
// meets the ground, which has no VehicleController above it and counts as a miss.
bool StopsAShot(const VehicleController& unit) {
    const auto hit = engine::Physics::Current().Raycast(unit.Position() + glm::vec3(0, 4, 0), {0, -1, 0});
    return hit && hit->collider->Owner().GetAbove<VehicleController>();
}

TEST(Death, TheVictimIsDownAtOnceStaysDownAndStopsNoShot) {
    Fight fight;
    Guest& ann = fight.AddPlayer("Ann", 0, FIELD);
    const VehicleController& victim = Fight::UnitOf(ann);
    fight.Run(0.5);
    EXPECT_TRUE(StopsAShot(victim));

    fight.Die(ann, fight.Me().PlayerId());
    EXPECT_FALSE(StopsAShot(victim));
    fight.Run(0.6);  // 0.8 s after the death was sent
    for (; victim.IsVisible(); fight.Run(0.1)) ASSERT_LT(HeadHeight(victim), 0.5f);
    EXPECT_FALSE(victim.IsAvailable());
}

TEST(Death, TheOwnerFallsAndSaysSoAsSoonAsTheDeadlyHitArrives) {
    Fight fight;
    Guest& ann = fight.AddPlayer();
    fight.KillMe(ann);
    EXPECT_EQ(Fight::GotBy(ann, EventId::TankKilled).size(), 1);
    EXPECT_TRUE(fight.Me().Part<SoldierAnimator>().IsDead());
}

TEST(Death, ThePlayerWatchesHisKillerUntilHeReturns) {
    Fight fight;
    Guest& ann = fight.AddPlayer("Ann", 0, FIELD);
    fight.KillMe(ann);
    fight.Run(3);
    const BattleCamera& camera = *BattleCamera::Instance;
    const glm::vec3 toKiller = Fight::UnitOf(ann).AimPoint() - camera.CamTransform().WorldPosition();
    // A dot product above 0.9 allows the view to be about 25 degrees off the killer.
    EXPECT_GT(glm::dot(glm::normalize(toKiller), camera.CamTransform().Forward()), 0.9f);

    fight.RunUntil([&] { return fight.Me().IsAlive(); }, 11);
    fight.Run(0.5);
    EXPECT_EQ(camera.VehicleInView(), &fight.Me());
    EXPECT_LT(glm::distance(camera.CamTransform().WorldPosition(), fight.Me().Position()), 6);
}

TEST(Death, InATeamBattleThePlayerWatchesHisTeamMates) {
    Fight fight(Battle::Mode::Team);
    const int team = fight.Me().TeamId();
    Guest &foe = fight.AddPlayer("Foe", 1 - team), &mate = fight.AddPlayer("Mate", team, FIELD);
    fight.KillMe(foe);
    fight.Run(6);
    EXPECT_EQ(BattleCamera::Instance->VehicleInView(), &Fight::UnitOf(mate));
}

}  // namespace
