/*
 * Checks the blocks that float over tanks, with name, health, damage numbers, chat bubble and
 * award. Tanks are placed at known distances or killed, events or direct calls change their state,
 * and the parts of a block are then read by name. TankIndicators finds a block by player number,
 * which is what ties a Guest, his unit and his block together here. Being in sight, being shown by
 * an event and being hidden all act on the same block, so several tests let time pass between
 * them.
 */
#include "game/features/battle/hud/marks/TankIndicators.h"

#include "engine/graphics/Camera.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/features/battle/hud/marks/DamagePopup.h"
#include "game/features/battle/hud/marks/TankIndicator.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/indicators/ProgressBar.h"
#include "support/Fight.h"
#include "support/ItemRange.h"
#include "support/Places.h"

using namespace engine;
using namespace testing;

namespace {
// Looks the block up afresh at each call. DestroyAllIndicators() takes the blocks away, so a
// reference kept across it must not be used.
TankIndicator& BlockOf(const Guest& guest) {
    return *engine::Ref<TankIndicator>(TankIndicators::GetIndicator(guest.ActorNumber()));
}
SceneObject& PartOf(const Guest& guest, std::string_view name) {
    return *engine::Ref<SceneObject>(BlockOf(guest).Owner().Below(name));
}
ui::TextMesh& LabelOf(const Guest& guest, std::string_view name) {
    return BlockOf(guest).Owner().Below<ui::TextMesh>(name);
}

std::vector<std::string> Numbers(const Guest& guest) {
    std::vector<std::string> numbers;
    for (const auto* popup : BlockOf(guest).Owner().GetAllBelow<DamagePopup>())
        numbers.push_back(popup->Owner().Below<ui::TextMesh>("damage").Text());
    return numbers;
}

/// An enemy stands in sight, 12 m ahead.
struct Facing : ItemRange {
    // The member below is initialised before this body runs, so the enemy already stands there
    // during the 0.6 s in which his block comes up.
    Facing() { Run(.6); }
    Guest& enemy = AddAt(Ahead(12), "^Cff0000ffLong_Name");
};
}  // namespace

TEST(TankIndicators, ABlockStandsOverASeenEnemyWithHisPlainNameAndHisHealth) {
    Facing range;
    VehicleController& unit = Battle::UnitOf(range.enemy);
    const auto& name = LabelOf(range.enemy, "playerName");
    EXPECT_TRUE(name.Owner().IsActiveInScene());
    // The name is cut at the underscore, and its colour code stays plain text in the enemy colour.
    EXPECT_EQ(std::tuple(name.Text(), name.HasColors(), name.Color()),
              std::tuple("^Cff0000ffLong", false, ui::Color("enemy")));
    // The block hangs 2.134 m above the tank's position. Viewport coordinates run from 0 to 1,
    // while the interface counts from its middle on 1920 by 1080: (0.5, 0.5) becomes (0, 0), and
    // (1, 1) becomes (960, 540).
    const glm::vec3 seen = Camera::Main()->WorldToViewport(unit.Position() + glm::vec3(0, 2.134f, 0));
    EXPECT_LT(glm::distance(glm::vec2(PartOf(range.enemy, "wrapper").WorldPosition()),
                            (glm::vec2(seen) - .5f) * glm::vec2(1920, 1080)),
              .1);
    // The block shrinks with the depth from the camera: at 18 m it has 1 - 18 / 180 = 0.9 of its
    // size.
    EXPECT_NEAR(PartOf(range.enemy, "wrapper").Scale().x, 1 - seen.z / 180, .01);

    const auto& bar = BlockOf(range.enemy).Owner().Below<ProgressBar>("progressBar");
    Dispatcher::Send(EventId::TankHealthChanged, EventInfo_II(unit.PlayerId(), unit.MaxArmor() / 4));
    EXPECT_NEAR(bar.Percentage(), .25, .01);
    // With no maximum there is no share to work out, and the bar must show 0 whatever the health.
    Battle::DataOf(unit).maxArmor = 0;
    BlockOf(range.enemy).RedrawHealthBar(10);
    EXPECT_EQ(bar.Percentage(), 0);

    Battle::DataOf(unit).playerName = "Renamed";
    // No event tells of the new name; the block picks it up from the data within the next frames.
    range.RunFrames();
    EXPECT_EQ(name.Text(), "Renamed");
    unit.Owner().SetWorldPosition(range.Ahead(-12));
    range.RunFrames();
    EXPECT_FALSE(name.Owner().IsActiveInScene()) << "he is behind the camera";
}

TEST(TankIndicators, WhomOnlyComradesSeeIsFaint) {
    Facing range;
    // Reads the opacity as finally drawn. The name must be on screen when this is called, or there
    // is no entry to read.
    const auto alpha = [&] {
        const auto& seen = range.Get<ui::Interface>().WhatIsSeen();
        SceneObject* name = &LabelOf(range.enemy, "playerName").Owner();
        return std::ranges::find(seen, name, &ui::Seen::object)->alpha;
    };
    EXPECT_EQ(alpha(), 1);
    for (const char* layer : {"Terrain", "Default"}) {
        SceneObject& wall = range.Load(fmt::format("wall layer={}: BoxCollider size=30,10,0.1", layer));
        // Halfway to the enemy, who stands 12 m ahead, so the wall cuts the line of sight.
        wall.SetWorldPosition(range.Ahead(6));
        range.Run(1);
        // After 1 s behind the wall the event alone brings him back into view, faint at 0.35. Once
        // the wall is gone he is at full strength again.
        Dispatcher::Send(EventId::ShowEnemy, EventInfo_I(range.enemy.ActorNumber()));
        range.Run(.4);
        EXPECT_NEAR(alpha(), .35, .01) << layer;
        wall.Destroy();
        range.Run(.4);
        EXPECT_EQ(alpha(), 1);
    }
}

TEST(TankIndicators, AFriendIsShownInTheOwnColourAndTheEleventhUnitGetsABlockToo) {
    ItemRange range({-1, -1, -1}, Battle::Mode::Team);
    const Guest& mate = range.AddAt(range.Ahead(8), "Mate", range.Me().TeamId());
    range.Run(.6);
    EXPECT_FALSE(BlockOf(mate).Hidden());
    EXPECT_EQ(LabelOf(mate, "playerName").Color(), ui::Color("own"));

    VehicleController& unit = Battle::UnitOf(mate);
    const SceneObject& pool = *BlockOf(mate).Owner().Parent();
    // Adding a unit that already has a block returns that block and makes no second one.
    EXPECT_EQ(&TankIndicators::AddIndicator(unit), &BlockOf(mate));
    // One unit stands in for ten more by changing its number. With the mate's own that makes
    // eleven blocks in use, for which the pool holds 20 children.
    for (int id = 100; id < 110; ++id) {
        Battle::DataOf(unit).playerId = id;
        TankIndicators::AddIndicator(unit);
    }
    // The number has to be put back, as BlockOf() finds the mate's block by it.
    Battle::DataOf(unit).playerId = mate.ActorNumber();
    EXPECT_THAT(pool.Children(), SizeIs(20));
    TankIndicators::DestroyAllIndicators();
    range.RunFrames();
    EXPECT_THAT(pool.Children(), IsEmpty());

    // He was seen before he had a block.
    Dispatcher::Send(EventId::ShowEnemy, EventInfo_I(unit.PlayerId()));
    TankIndicators::AddIndicator(unit).SetHidden(true);
    range.Run(2.5);
    EXPECT_FALSE(BlockOf(mate).Hidden());
}

TEST(TankIndicators, DamageNumbersRiseAndFadeAndTheFaintestIsTakenOver) {
    Facing range;
    const int id = range.enemy.ActorNumber();
    VehicleController& unit = Battle::UnitOf(range.enemy);
    range.PutUnderSight(unit, unit.AimPoint());
    range.Click();
    EXPECT_THAT(Numbers(range.enemy), SizeIs(1));
    // Lets the number of the real shot run out, so that the one looked up next is the zero.
    range.Run(1);

    TankIndicators::TargetTakesHit(0, id);
    const SceneObject& first = BlockOf(range.enemy).Owner().GetBelow<DamagePopup>()->Owner();
    const float start = first.Position().y;
    range.Run(.125);
    EXPECT_GT(first.Position().y - start, 40) << "the next shot's number would cover it";
    range.Run(.155);
    EXPECT_NEAR(first.Scale().x, 1.1, .03);
    // The three runs add up to 0.49 s, by which time the number has faded to half.
    range.Run(.21);
    EXPECT_NEAR(first.Place().alpha, .5, .05);
    // These would make 21 numbers with the zero, but a block shows 20 at most. The half-faded zero
    // is the faintest, so its place is taken.
    for (int damage = 1; damage <= 20; ++damage) TankIndicators::TargetTakesHit(damage, id);
    EXPECT_THAT(Numbers(range.enemy), testing::AllOf(SizeIs(20), Contains("20"), Not(Contains("0"))));
    range.Run(.3);
    EXPECT_THAT(Numbers(range.enemy), SizeIs(19));
    // Hiding clears the numbers; they do not come back when the enemy is shown again.
    Dispatcher::Send(EventId::HideEnemy, EventInfo_I(id));
    Dispatcher::Send(EventId::ShowEnemy, EventInfo_I(id));
    EXPECT_THAT(Numbers(range.enemy), IsEmpty());
}

TEST(TankIndicators, TheKillerIsMarkedUntilTheRevengeAndThePotFollowsItsLeader) {
    Fight fight;
    Guest &ann = fight.AddPlayer("Ann"), &bob = fight.AddPlayer("Bob");
    const auto marked = [&] {
        return std::pair(PartOf(ann, "sprKillerAim").IsActive(), PartOf(bob, "sprKillerAim").IsActive());
    };
    fight.RunUntil([&] { return !fight.Me().IsInvulnerable(); });
    fight.KillMe(ann);
    // Bob did not kill the player, so his death is no revenge and Ann's mark stays. It goes when
    // she dies by the player's hand.
    fight.Die(bob, fight.Me().PlayerId());
    EXPECT_EQ(marked(), std::pair(true, false));
    fight.Die(ann, fight.Me().PlayerId());
    EXPECT_EQ(marked(), std::pair(false, false));

    // The award is set while Ann leads, then the lead passes to Bob. His block must show the 7
    // without its being set again, and hers must drop it.
    TankIndicators::SetGoldRushLeader(ann.ActorNumber());
    TankIndicators::SetGoldRushAward(7);
    TankIndicators::SetGoldRushLeader(bob.ActorNumber());
    EXPECT_FALSE(PartOf(ann, "awardGroup").IsActive());
    EXPECT_EQ(LabelOf(bob, "lblAward").Text(), "7");
    // A negative award counts as 0, which hides the group.
    TankIndicators::SetGoldRushAward(-5);
    EXPECT_EQ(std::pair(BlockOf(bob).Award(), PartOf(bob, "awardGroup").IsActive()), std::pair(0, false));
}

TEST(TankIndicators, CommandsAndConsumablesShowForAWhileAndFaultyOnesNotAtAll) {
    Facing range;
    Guest& other = range.AddTarget();
    const int id = range.enemy.ActorNumber();
    const SceneObject &bubble = PartOf(range.enemy, "chatMessageWrapper"),
                      &icon = PartOf(range.enemy, "usedConsumableWrapper");
    // The command is valid, but it comes from another guest than the one it names.
    range.SendFrom(other, EventId::BattleChatCommand, EventInfo_U({id, 1}));
    // Nothing, a text for a number, a command that does not exist and a player who does not exist.
    // The consumable below has an unknown item number, and neither bubble nor icon may appear.
    for (const realtime::Array& payload : {realtime::Array{}, {id, "one"}, {id, 99}, {777, 1}})
        Dispatcher::Send(EventId::BattleChatCommand, EventInfo_U(payload));
    Dispatcher::Send(EventId::BotConsumableUsed, EventInfo_II(id, 777));
    EXPECT_FALSE(bubble.IsActive() || icon.IsActive());

    range.SendFrom(range.enemy, EventId::BattleChatCommand, EventInfo_U({id, 1}));
    Dispatcher::Send(EventId::BotConsumableUsed, EventInfo_II(id, ItemRange::MEDKIT));
    EXPECT_TRUE(bubble.IsActiveInScene() && icon.IsActiveInScene());
    // The icon is gone after 2.1 s while the bubble stays; at 10.1 s the bubble has gone too.
    range.Run(2.1);
    EXPECT_EQ(std::pair(bubble.IsActive(), icon.IsActive()), std::pair(true, false));
    range.Run(8);
    EXPECT_FALSE(bubble.IsActive());
}

TEST(TankIndicators, TheSettingsChooseBetweenFlagAndAvatar) {
    using namespace Novaru::Global::Messages;
    Facing range;
    auto& broker = range.Get<Novaru::Exchange::IMessageBrokerGlobal>();
    TankData& data = Battle::DataOf(Battle::UnitOf(range.enemy));
    // Set before the loop, so that the options with an avatar have an account to show one for.
    data.socialPlatform = Novaru::Social::SocialPlatform(1);
    data.socialUID = "17";
    using enum AvatarOption;
    for (const auto& [option, shown] : {std::pair{showOnlyFlags, "sprFlag playerName"},
                                        {showNothing, "playerName"},
                                        {showOnlyAvatars, "avatar playerName"},
                                        {showEverything, "avatar sprFlag playerName"}}) {
        range.Get<ProfileInfo>().avatarOption = option;
        // The changed option takes effect through this message, which makes the block choose its
        // parts anew.
        broker.Publish(AvatarSettingsChangedMessage{});
        EXPECT_EQ(ShownBelow(PartOf(range.enemy, "nameRow")), shown);
    }
    // The loop ends with everything shown, so the flag is missing now because of its owner's wish
    // alone.
    data.hideMyFlag = true;
    broker.Publish(FlagSettingsChangedMessage{});
    EXPECT_EQ(ShownBelow(PartOf(range.enemy, "nameRow")), "avatar playerName");
}
