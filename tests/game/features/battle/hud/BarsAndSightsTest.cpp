#include "engine/sound/AudioClip.h"
#include "game/features/battle/hud/bars/ProgressBarSectored.h"
#include "game/features/battle/hud/bars/ReloadIndicator.h"
#include "game/features/sound/AudioDispatcher.h"
#include "game/ui/indicators/ProgressBar.h"
#include "support/Fight.h"
#include "support/FiringRange.h"
#include "support/Places.h"

using namespace engine;
using namespace testing;

TEST(OwnBars, TheArmorBarFollowsOnlyTheOwnSoldierAndTurnsRedWhenItIsLow) {
    Fight fight;
    Guest& guest = fight.AddPlayer();
    const SceneObject& bars = fight.Find("ownBars");
    const auto& bar = bars.Below<ProgressBar>("armorProgressBar");
    Dispatcher::Send(EventId::TankHealthChanged, EventInfo_II(guest.ActorNumber(), 1));
    EXPECT_EQ(std::pair(bar.Percentage(), bar.BarColor()), std::pair(1.f, ui::Color("good")));
    fight.RunUntil([&] { return !fight.Me().IsInvulnerable(); });
    fight.Hit(guest, fight.Me().MaxArmor() * 4 / 5);
    EXPECT_NEAR(bar.Percentage(), .2, .01);
    EXPECT_EQ(bar.BarColor(), ui::Color("danger"));
    EXPECT_EQ(bars.Below<ui::TextMesh>("armor").Text(), std::to_string(fight.Me().Armor()));
}

TEST(OwnBars, TheReloadRingShowsOnlyDuringAReloadWithoutTheTable) {
    Battle battle;
    SceneObject& object = battle.Find("reloadIndicator");
    ReloadIndicator& ring = *object.Get<ReloadIndicator>();
    const auto shownAt = [&](float percentage) { return ring.SetPercentage(percentage), ShownBelow(object); };
    ring.SetReloadTime(2.5);
    EXPECT_EQ(shownAt(.5), "image counter");
    EXPECT_EQ(object.Below<ui::TextMesh>("counter").Text(), "1.25");
    EXPECT_THAT(object.Child("image")->GetAllBelow<ui::Sprite>(), SizeIs(1 + 12));
    EXPECT_EQ(shownAt(0) + shownAt(1), "");
    Dispatcher::Send(EventId::OnStatTableChangeVisibility, EventInfo_B(true));
    EXPECT_EQ(shownAt(.5), "");
    Dispatcher::Send(EventId::OnStatTableChangeVisibility, EventInfo_B(false));
    EXPECT_EQ(shownAt(.6f), "image counter");
    EXPECT_EQ(object.Below<ui::TextMesh>("counter").Text(), "1");
}

TEST(SectoredBar, FillsBySectorsPulsesWhenFullAndBlinksWhileAiming) {
    Battle battle;
    auto& bar = battle.Show("spare: Battle/SpareParts").Below<ProgressBarSectored>("targetLock");
    const auto& circle = bar.Owner().Below<ui::Sprite>("externalCircle");
    const auto sectors = bar.Owner().Child("sectors")->GetAllBelow<ui::Sprite>();
    const auto lit = [&] { return std::ranges::count_if(sectors, [](auto* sector) { return sector->Color().a > 0; }); };
    bar.SetPercentage(.3f);
    battle.Run(.1);
    EXPECT_EQ(std::pair(lit(), circle.ImageName()), std::pair(2l, std::string("sight auto")));
    bar.SetPercentage(1);
    battle.Run(.2);
    EXPECT_EQ(std::pair(lit(), circle.ImageName()), std::pair(8l, std::string("sight auto red")));
    EXPECT_NEAR(sectors[0]->Color().a, .5, .1);
    bar.OnHideGunSight();
    EXPECT_EQ(std::pair(lit(), bar.Percentage()), std::pair(0l, 0.f));

    Dispatcher::Send(EventId::SACLOSAimed, EventInfo_IB(777, true));
    EXPECT_EQ(circle.Color().a, 1);
    Dispatcher::Send(EventId::SACLOSAimed, EventInfo_IB(battle.Me().PlayerId(), true));
    EXPECT_EQ(circle.Color().a, 0);
    battle.Run(.5);
    EXPECT_EQ(lit(), 8);
    Dispatcher::Send(EventId::SACLOSAimed, EventInfo_IB(battle.Me().PlayerId(), false));
    battle.Run(.5);
    EXPECT_EQ(std::pair(lit(), circle.Color().a), std::pair(0l, 1.f));
}

TEST(Sights, OnlyTheOwnKillPopsTheMarkerUp) {
    Fight fight;
    Guest &ann = fight.AddPlayer("Ann"), &bob = fight.AddPlayer("Bob");
    const SceneObject& marker = *fight.Find("ownBars").Below("markerSprite");
    fight.Die(ann, bob.ActorNumber());
    EXPECT_FALSE(marker.IsActive());
    Dispatcher::Send(EventId::TankKilled, EventInfo_II(bob.ActorNumber(), fight.Me().PlayerId()));
    EXPECT_EQ(std::tuple(marker.IsActive(), marker.Place().alpha), std::tuple(true, 1));
    EXPECT_TRUE(AudioDispatcher::IsPlaying(AudioClip::Load("Sounds/Battle/EnemyKill")));
    fight.Run(.18);
    EXPECT_GT(marker.Scale().x, 1.5) << "it overshoots";
    fight.Run(.14);
    EXPECT_FALSE(marker.IsActive());
}

TEST(Sights, TheMissileMarkIsLitUntilTheLaunchAndTheRingsTurnAgainstEachOther) {
    FiringRange range;
    const SceneObject& spare = range.Show("spare: Battle/SpareParts");
    const auto& mark = spare.Below<ui::Sprite>("sprMissileAimed");
    range.Run(1);
    EXPECT_NEAR(spare.Below("innerSprite")->Angles().z, 50, 1.5);
    EXPECT_NEAR(spare.Below("outerSprite")->Angles().z, 310, 1.5);

    Dispatcher::Send(EventId::SACLOSLaunchRequired, EventInfo_B(true));
    Dispatcher::Send(EventId::SecondaryWeaponUsed, EventInfo_III(777, int(ShellType::Missile_SACLOS)));
    EXPECT_EQ(mark.Color(), ui::Color("action"));
    Dispatcher::Send(EventId::SecondaryWeaponUsed,
                     EventInfo_III(range.Me().PlayerId(), int(ShellType::Missile_SACLOS)));
    EXPECT_EQ(mark.Color(), ui::Color("faint"));
    range.Click();
    range.Take("--hold R 0.1");
    Dispatcher::Send(EventId::SACLOSLaunchRequired, EventInfo_B(true));
    EXPECT_EQ(mark.Color(), ui::Color("faint")) << "the weapon reloads";
}
