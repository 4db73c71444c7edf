/*
 * Checks in running battles what soldiers hold and wear, then takes the unit prefabs, a particle
 * wrapper and the screen place of some controls on their own. Battle gives the user's unit and
 * adds guests, whose units appear once the battle has run for a while. Errors collect in
 * battle.errors, which the battle tests compare as a whole, so an unexpected one fails them too.
 */
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/Screen.h"
#include "engine/particles/ParticleSystem.h"
#include "game/features/effects/ParticleSystemWrapper.h"
#include "game/features/soldier/WeaponKit.h"
#include "game/ui/controls/AbstractClassForButtons.h"
#include "support/Battle.h"

using namespace engine;

TEST(ArmedInBattle, EachSoldierHoldsHisOwnWeaponAndWearsHisSidesColour) {
    Battle battle;
    const Guest& enemy = battle.AddPlayer();
    battle.Run(1);
    auto scarfOf = [](const VehicleController& unit) {
        return unit.Owner().Below<MeshRenderer>("chest").Material()->FindColor("side").value();
    };
    // The user's side is more blue than red, the enemy's more red than blue.
    EXPECT_GT(scarfOf(battle.Me()).b, scarfOf(battle.Me()).r);
    EXPECT_LT(scarfOf(Battle::UnitOf(enemy)).b, scarfOf(Battle::UnitOf(enemy)).r);
    for (const VehicleController* unit : {&battle.Me(), &Battle::UnitOf(enemy)}) {
        ASSERT_TRUE(unit->WeaponKit());
        EXPECT_TRUE(unit->WeaponKit()->IsVisible() && unit->IsAiming());
        EXPECT_EQ(unit->ShotPrefabPath(), "Effects/Flashes/Sparrow");
    }
    EXPECT_THAT(battle.errors, testing::IsEmpty());
}

TEST(ArmedInBattle, ASoldierWithAnUnknownWeaponIsReportedAndRunsUnarmed) {
    Battle battle;
    // This guest joins and spawns step by step, so that its description can be changed before the
    // unit exists. The weapon travels as decalId, and no weapon has the id 999.
    Guest& guest = battle.AddGuest();
    guest.Join(battle.Client().CurrentRoom()->Name());
    TankData unit = Battle::Describe(guest);
    unit.decalId = 999;
    const int view = battle.Spawn(guest, unit);
    battle.Run(1);
    const glm::vec3 place{50, 0, -30}, sight{50, 1, 20};
    // The unit is sent to a new place to show that it still follows its owner without a weapon.
    guest.Stream(view, {place, glm::quat(1, 0, 0, 0), glm::vec2(0, 1), glm::vec2(0), sight, sight});
    battle.Run(1);
    EXPECT_FALSE(Battle::UnitOf(guest).WeaponKit());
    EXPECT_EQ(Battle::UnitOf(guest).Position(), place);
    // Exactly one error is allowed, so the unknown weapon must not be reported again while the
    // battle goes on.
    EXPECT_THAT(battle.errors, testing::ElementsAre(testing::HasSubstr("weapon with id 999 does not exist")));
}

TEST(ArmedInBattle, EachKindHasItsOwnLookAndAHeadBoxOnItsHead) {
    Battle battle;
    const std::string folder = "Marrowgate/BattleVehicles/PlayerVehicles";
    std::set<std::string> hats;
    for (const std::string& file : battle.resources.List("resources/" + folder)) {
        SceneObject& unit = battle.Load(fmt::format("unit: {}/{}", folder, Path(file).stem().string()));
        hats.insert(unit.Below<MeshRenderer>("headgear").Model()->Name());
        const SceneObject* box = unit.FirstBelow([](const SceneObject& each) { return each.Tag() == "CritZone"; });
        // Stops here if the box is missing, as the next line reads through the pointer.
        ASSERT_TRUE(box) << file;
        EXPECT_EQ(box->Parent(), unit.Below("head")) << file;
        unit.DestroyNow();
    }
    // The set drops repeated names, so two kinds with the same headgear would make it smaller.
    EXPECT_EQ(hats.size(), 12u);
}

TEST(ParticleSystemWrapper, FadesFromTheFirstAlphaAndKeepsTheLastColour) {
    Stage stage;
    SceneObject& fire = stage.Load("fire: ParticleSystemWrapper\n  smoke: ParticleSystem startColor=#FFFFFFCC");
    auto& wrapper = *fire.Get<ParticleSystemWrapper>();
    wrapper.SetChildrenColor({1, 0, 0, .1f});
    wrapper.SetChildrenAlpha(.5f);
    const ui::Color color = fire.Below<ParticleSystem>("smoke").startColor;
    // The start alpha CC is 204 of 255, or .8, and half of it is .4. The .1 given with the colour
    // does not count, but its red stays, so green is 0.
    EXPECT_NEAR(color.a, .4, 1e-3);
    EXPECT_EQ(color.g, 0);
}

TEST(AbstractClassForButtons, ReportsItsPlaceInPixels) {
    const char* const controls[] = {
        "panel: ConsumablesDeadZone\n  boundingSprite at=100,-400 size=400,200: Sprite",
        "button at=100,-400 size=400,200: CruiseControl toggleBtn=self",
        "button at=100,-400 size=400,200: Fullscreen",
    };
    Game game;
    game.Get<Screen>().SetSize({960, 540});
    for (const char* control : controls) {
        // The place is given from the middle of the screen, with two units to a pixel at this
        // height. The centre is 480 + 50 = 530 across and 270 - 200 = 70 up; taking off half of
        // 200 by 100 gives 430, 20.
        const ui::Rect pixels = game.Show(control).Get<AbstractClassForButtons>()->Coord();
        EXPECT_LT(glm::distance(pixels.min, {430, 20}), .01) << control;
        EXPECT_LT(glm::distance(pixels.Size(), {200, 100}), .01) << control;
    }
}
