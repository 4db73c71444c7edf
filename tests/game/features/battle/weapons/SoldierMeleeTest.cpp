#include "engine/animation/Animator.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "game/features/battle/controls/PunchButton.h"
#include "game/state/project/GameIdentity.h"
#include "support/FiringRange.h"

using namespace engine;
using testing::IsEmpty;
using testing::SizeIs;

namespace {
void PressPunch(FiringRange& range) {
    *PunchButton::IsPunchReady = true;
    Input::Current().Player().Tap("Punch");
    range.Run(.4);
}
}  // namespace

TEST(SoldierMelee, InVantorraAStrikeHitsAllInReachAndRestartsAReload) {
    FiringRange range;
    Guest &left = range.AddTarget("Left"), &right = range.AddTarget("Right"), &far = range.AddTarget("Far");
    Battle::UnitOf(left).Owner().SetWorldPosition(range.Me().Position() + glm::vec3(-.9f, 0, 0));
    Battle::UnitOf(right).Owner().SetWorldPosition(range.Me().Position() + glm::vec3(.9f, 0, 0));
    PressPunch(range);
    EXPECT_THAT(FiringRange::HitsOn(left), IsEmpty()) << "this game has no melee";

    GameIdentity::SetCurrentGame(GameIdentity::Game::Vantorra);
    Battle::DataOf(range.Me()).newbie = false;  // the striker's own rules compute the damage
    range.Click();
    range.Take("--hold R 0.1");
    PressPunch(range);
    for (const Guest* guest : {&left, &right}) {
        ASSERT_THAT(FiringRange::HitsOn(*guest), SizeIs(1));
        EXPECT_EQ(FiringRange::HitsOn(*guest)[0].int4, int(ShellType::Melee));
        EXPECT_NEAR(FiringRange::HitsOn(*guest)[0].int2, 3 * range.Me().Attack(), 22);
    }
    EXPECT_THAT(FiringRange::HitsOn(far), IsEmpty());
    EXPECT_EQ(range.Me().Armor(), range.Me().MaxArmor());
    EXPECT_FALSE(*PunchButton::IsPunchReady);
    EXPECT_FALSE(range.Firearm().ReloadingState());
    EXPECT_EQ(range.Firearm().Counter(), 0);

    range.Run(.6);
    EXPECT_TRUE(range.Firearm().ReloadingState());
    range.Run(range.Me().ReloadTime() + .6);
    range.Click();
    EXPECT_EQ(range.Firearm().Counter(), range.Me().Data().magazine - 1);
}

TEST(SoldierMelee, TheButtonIsOfferedAtALivingEnemysBumperOnly) {
    FiringRange range(Battle::Mode::Team);
    const int myTeam = range.Me().TeamId();
    VehicleController& mate = Battle::UnitOf(range.AddTarget("Mate", myTeam));
    VehicleController& foe = Battle::UnitOf(range.AddTarget("Foe", 1 - myTeam));
    const auto& offers = range.Listen(EventId::SetActivePunchButton);
    const auto isOfferedAt = [&](VehicleController& other) {
        const std::size_t before = offers.size();
        other.Bumper()->SetTrigger(true);
        other.Owner().SetWorldPosition(range.Me().Position() + glm::vec3(.6f, 0, 0));
        range.Run(.1);
        other.Owner().SetWorldPosition(range.Me().Position() + glm::vec3(9, 0, 0));
        range.Run(.1);
        return offers.size() > before;
    };
    EXPECT_FALSE(isOfferedAt(foe));
    GameIdentity::SetCurrentGame(GameIdentity::Game::Vantorra);
    EXPECT_TRUE(isOfferedAt(foe));
    EXPECT_FALSE(isOfferedAt(mate));
    *PunchButton::IsVisible = true;
    EXPECT_FALSE(isOfferedAt(foe));
    *PunchButton::IsVisible = false;
    foe.SetArmor(0);
    EXPECT_FALSE(isOfferedAt(foe));
}

TEST(AnimatorBehaviours, SprintingForbidsFireUntilTenFramesAfterIt) {
    FiringRange range;
    SoldierController& soldier = range.Soldier();
    auto& animator = *soldier.Owner().Load("legs: Animator controller=Sprinting").Get<Animator>();
    const auto setSprint = [&](bool isOn) {
        animator.SetBool("isSprint", isOn);
        range.RunFrames(2);
    };
    animator.SetBool("FireBurstEffect", true);
    range.RunFrames();
    setSprint(true);
    EXPECT_FALSE(animator.GetBool("FireBurstEffect"));
    EXPECT_FALSE(soldier.FirePermission() || soldier.IsAiming());
    setSprint(false);
    EXPECT_TRUE(soldier.IsAiming());
    EXPECT_FALSE(soldier.FirePermission());
    range.RunFrames(10);
    EXPECT_TRUE(soldier.FirePermission());

    setSprint(true);
    animator.SetBool("isReload", true);
    setSprint(false);
    range.RunFrames(20);
    EXPECT_FALSE(soldier.FirePermission() || soldier.IsAiming());
}
