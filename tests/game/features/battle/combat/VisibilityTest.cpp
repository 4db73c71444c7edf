/*
 * Checks which enemies and turrets count as visible to the player. The fixture puts the player on
 * an open field, and the tests place guests, walls and turrets relative to his weapon's direction,
 * let the battle run and then read both the set of visible enemies and the ShowEnemy and HideEnemy
 * events. The set tells the present state, while the events tell that each change was announced
 * once.
 */
#include "engine/physics/Collider.h"
#include "game/features/battle/combat/Sight.h"
#include "game/features/battle/items/BaseTurret.h"
#include "support/Fight.h"

using namespace testing;

struct TestTurret : BaseTurret {
    realtime::NetworkView* NetworkView() const override { return nullptr; }
    int OwnerID() const override { return ownerId; }
    int Armor() const override { return 10; }
    void ApplyParameter(const VehicleEffect&) override {}
    bool IsFriend(const VehicleController& unit) const override { return unit.PlayerId() == ownerId; }
    engine::Collider* BodyCollider() const override { return Owner().Get<engine::Collider>(); }
    glm::vec3 LookPosition() const override { return Owner().WorldPosition() + glm::vec3(0, 1, 0); }
    int ownerId = 0;
};
COMPONENT(TestTurret);

namespace {

/// The player stands on the open field.
struct OnTheField : Fight {
    explicit OnTheField(Mode mode = Mode::Deathmatch) : Fight(mode) {
        Me().Owner().SetWorldPosition(FIELD);
        Run(1);
    }

    // The height is dropped before normalising, so a raised barrel does not shorten the distance.
    // Negative metres give a point behind the player: Ahead(-4) lies four metres at his back.
    glm::vec3 Ahead(float metres) {
        const glm::vec3 forward = Me().WeaponForward();
        return FIELD + glm::normalize(glm::vec3(forward.x, 0, forward.z)) * metres;
    }
    TestTurret& AddTurret(int viewId, int ownerId, glm::vec3 position) {
        auto& turret = Load("turret layer=Enemy: BoxCollider center=0,0.5,0 moves=true").Add<TestTurret>();
        turret.ownerId = ownerId;
        turret.Owner().SetWorldPosition(position);
        BattleController::AddTurret(viewId, turret);
        return turret;
    }
    // Moves the battle on by 0.6 before it looks, so that a change made just before the call can
    // take effect. Two calls in a row are therefore two separate checks.
    bool Sees(const Guest& guest) {
        Run(0.6);
        return BattleController::visibleEnemies->contains(guest.ActorNumber());
    }
};

std::string Named(int id) { return EventInfo_I(id).ToString(); }

TEST(Visibility, AnEnemyShowsOnlyInFrontUncoveredAndAlive) {
    OnTheField fight;
    const auto& shown = fight.Listen(EventId::ShowEnemy);
    Guest& ann = fight.AddPlayer("Ann", 0, fight.Ahead(-4));
    EXPECT_FALSE(fight.Sees(ann));
    Fight::UnitOf(ann).Owner().SetWorldPosition(fight.Ahead(4));
    // The second look must not announce the enemy again: the list of events below still holds one
    // entry.
    EXPECT_TRUE(fight.Sees(ann) && fight.Sees(ann));
    EXPECT_THAT(shown, ElementsAre(Named(ann.ActorNumber())));

    const auto& hidden = fight.Listen(EventId::HideEnemy);
    engine::SceneObject& wall = fight.Load("wall: BoxCollider size=1,10,1 moves=true");
    wall.SetWorldPosition(fight.Ahead(2));
    EXPECT_FALSE(fight.Sees(ann));
    EXPECT_THAT(hidden, ElementsAre(Named(ann.ActorNumber())));
    // With the wall gone the enemy shows again, so the last check can only fail to see him because
    // of his armor.
    wall.SetActive(false);
    EXPECT_TRUE(fight.Sees(ann));
    Fight::UnitOf(ann).SetArmor(0);
    EXPECT_FALSE(fight.Sees(ann));
}

TEST(Visibility, TeamMatesAlwaysShowAndSeeForThePlayer) {
    OnTheField fight(Battle::Mode::Team);
    const int team = fight.Me().TeamId();
    Guest& foe = fight.AddPlayer("Foe", 1 - team, fight.Ahead(-3));
    EXPECT_FALSE(fight.Sees(foe));
    Guest& mate = fight.AddPlayer("Mate", team, fight.Ahead(-6));
    // The mate stands six metres behind the player and looks the same way, which puts the foe at
    // -3 three metres in front of him but still behind the player.
    Fight::UnitOf(mate).Owner().SetWorldRotation(engine::LookRotation(fight.Ahead(1) - FIELD));
    EXPECT_TRUE(fight.Sees(mate) && fight.Sees(foe));
}

TEST(Visibility, OwnTurretsSeeAllAround) {
    OnTheField fight;
    Guest& ann = fight.AddPlayer("Ann", 0, fight.Ahead(-4));
    const auto& shown = fight.Listen(EventId::ShowEnemy);
    TestTurret& hostile = fight.AddTurret(501, ann.ActorNumber(), fight.Ahead(-6));
    EXPECT_FALSE(fight.Sees(ann) || Sight::TurretVisible(fight.Me()));

    fight.AddTurret(502, fight.Me().PlayerId(), fight.Ahead(-2));
    EXPECT_TRUE(fight.Sees(ann));
    // The own turret at -2 reveals both Ann at -4 and the hostile turret at -6, and is itself
    // announced. The order of the three does not matter.
    EXPECT_THAT(shown, UnorderedElementsAre(Named(ann.ActorNumber()), Named(501), Named(502)));
    hostile.Owner().SetWorldPosition(fight.Ahead(4));
    EXPECT_EQ(Sight::TurretVisible(fight.Me()), &hostile);
}

}  // namespace
