// What the fallen drop, the map's bonuses, and the gold rush.
#include <gmock/gmock.h>

#include "backend/World.h"
#include "engine/graphics/Camera.h"
#include "game/features/battle/pickups/BonusDispatcher.h"
#include "game/features/battle/pickups/BonusItem.h"
#include "game/features/battle/pickups/BonusPoints.h"
#include "game/features/battle/pickups/GoldRush.h"
#include "game/features/matchmaking/IBotRoster.h"
#include "game/features/report/BattleServer.h"
#include "game/features/report/PlayerStat.h"
#include "game/state/config/rules/BonusRules.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/profile/BattleInventory.h"
#include "game/state/profile/ProfileInfo.h"
#include "realtime/objects/NetworkObjects.h"
#include "support/BotBattle.h"
#include "support/Fight.h"

using namespace testing;
using Novaru::Core::Enums::BonusType;

namespace {
// Tests that need a second place far from this one use its negative, {-40, 0, 30}.
constexpr glm::vec3 OPEN_GROUND{40, 0, -30};

// Pick-ups exist before they can be seen, so this may hold fewer than BonusItems().
std::vector<BonusItem*> Shown() {
    std::vector<BonusItem*> items;
    for (const auto& item : BonusDispatcher::BonusItems())
        if (item->Visible()) items.push_back(item.Get());
    return items;
}

// -100 stands for a missing property. No test expects it, so an absent value cannot pass for a 0.
int InRoom(Battle& battle, const char* key) {
    return realtime::ValueOr(battle.Client().CurrentRoom()->CustomProperties(), key, -100);
}

/// The player, who is the master, puts a pick-up on the ground.
engine::Ref<BonusItem> Put(Battle& battle, const std::string& kind, glm::vec3 place, BonusInfo info = {}) {
    // Callers give the time of appearance as a delay from now; the room's clock is added here.
    info.appearanceTime += battle.Client().Time();
    return battle.Get<realtime::NetworkObjects>()
        .InstantiateRoomObject("Marrowgate/Bonus_" + kind, place + glm::vec3(0, .5f, 0), {1, 0, 0, 0},
                               {realtime::Custom{info}})
        ->Get<BonusItem>();
}

// Only x and z are used, so the position of a floating pick-up can be passed as it is. The short
// run lets the contact and the messages that follow take effect.
void GoTo(Battle& battle, glm::vec3 place) {
    battle.Me().Owner().SetWorldPosition({place.x, 0, place.z});
    battle.Run(0.2);
}

TEST(MapBonuses, FiveAppearOnTheirPointsAndATakenOneIsReplaced) {
    Battle battle;
    // The player stands still for long, and the rule on inactivity must not interfere.
    battle.Get<GameData>().rules.maxInactivityTime = 1e6;
    GoTo(battle, OPEN_GROUND);
    // The five are created well before they appear: after 9 more seconds only beams mark them, and
    // 1.5 s later they are visible and the beams are gone.
    battle.RunUntil([] { return BonusDispatcher::BonusItems().size() == 5; }, 25);
    battle.Run(9);
    EXPECT_THAT(Shown(), IsEmpty());
    battle.Find("Beam(Clone)");
    battle.Run(1.5);
    // Counting distinct indices shows that no two share a point.
    std::set<int> points;
    for (const BonusItem* item : Shown()) points.insert(item->Info().pointIndex);
    ASSERT_EQ(points.size(), 5u);
    EXPECT_THAT(battle.Read(), Contains(StartsWith("item: Bonus_")).Times(5));
    EXPECT_THROW(battle.Find("Beam(Clone)"), std::exception);
    EXPECT_EQ(InRoom(battle, "bc"), 5);

    // Standing on a pick-up takes it, which lowers the room's count "bc" at once.
    GoTo(battle, Shown().front()->BonusPosition());
    EXPECT_EQ(InRoom(battle, "bc"), 4);
    // The player steps away first, so that he does not take the replacement if it comes on the
    // same point.
    GoTo(battle, OPEN_GROUND);
    battle.Run(21);
    EXPECT_EQ(std::pair(int(Shown().size()), InRoom(battle, "bc")), std::pair(5, 5));
    EXPECT_THAT(battle.errors, IsEmpty());
}

TEST(MapBonuses, DoNotComeEverySecondAfterTheComputerSlept) {
    Battle battle;
    battle.Get<GameData>().rules.maxInactivityTime = 1e6;
    GoTo(battle, OPEN_GROUND);
    // One frame during which an hour goes by.
    battle.loop.RunFrame(engine::Clock::LONGEST_FRAME, 3600);
    battle.Run(5);
    const auto& properties = battle.Client().CurrentRoom()->CustomProperties();
    // The next time must lie in the future. If it were moved on by one interval from its old
    // value, it would stay behind the clock for long, and each check would create another pick-up.
    EXPECT_GT(realtime::ValueOr(properties, "nbr", 0.), battle.Client().Time());
}

struct BonusPointsOf : TestWithParam<MapId> {};

TEST_P(BonusPointsOf, TheMapAllHoldAPickUpThatASoldierReaches) {
    BotBattle battle(Battle::Mode::Deathmatch, Battle::Opponents::None, GetParam());
    const std::size_t points = battle.Find("BonusPoints").Children().size();
    ASSERT_GE(points, 8u);
    // An inactive unit cannot collect anything while the pick-ups appear.
    battle.Me().Owner().SetActive(false);
    // One more than there are points: the surplus one must be left out and not share a point.
    BonusDispatcher::Instance->GenerateMapBonuses(int(points) + 1);
    battle.Run(10.5);
    ASSERT_EQ(Shown().size(), points);
    // With every point taken there is none to choose, and the result is empty.
    EXPECT_FALSE(BonusPoints::GetRandomPoint());
    battle.Me().Owner().SetActive(true);
    const auto items = BonusDispatcher::BonusItems();
    // Iterates over a copy, as each pick-up that is taken leaves the list.
    for (const engine::Ref<BonusItem>& item : std::vector(items.begin(), items.end())) {
        const glm::vec3 place = item->BonusPosition();
        // Puts the soldier a metre below the pick-up. If he then fell or were pushed aside, the
        // distance checked below would exceed 1.05 m.
        battle.Me().Owner().SetWorldPosition(place - glm::vec3(0, 1, 0));
        battle.Run(0.2);
        EXPECT_FALSE(item) << place.x << ", " << place.z;
        EXPECT_LT(glm::distance(battle.Me().Position(), place), 1.05f) << place.x << ", " << place.z;
    }
}

INSTANTIATE_TEST_SUITE_P(, BonusPointsOf, ValuesIn(BotBattle::Maps()),
                         [](const auto& test) { return std::string(engine::NameOf(test.param)); });

TEST(MapBonuses, ARoomOfOneClanOrTooFewGetsNone) {
    Battle battle;
    VehicleController& ann = Battle::UnitOf(battle.AddPlayer());
    // Two players are present. Two without a clan do not count as one clan, so they get bonuses,
    // whereas two of clan A get none even if one player would be enough.
    for (const auto& [mine, hers, least, isEnough] :
         {std::tuple("", "", 2, true), {"", "", 3, false}, {"A", "B", 2, true}, {"A", "A", 1, false}}) {
        Battle::DataOf(battle.Me()).clanName = mine;
        Battle::DataOf(ann).clanName = hers;
        battle.Get<GameData>().bonuses.BonusChancesData.minPlayersForSpawn = least;
        EXPECT_EQ(BonusDispatcher::Instance->CheckPlayersAmount(), isEnough) << mine << hers << least;
    }
}

TEST(MapBonuses, AJoinerSeesNoOlderPickUpAndAsMasterClearsThemAndGoesOn) {
    Battle battle(Battle::Mode::Deathmatch, Battle::Start::InHangar);
    Guest& host = battle.AddHost();
    const auto create = [&](const char* kind, BonusInfo info) {
        host.Instantiate(fmt::format("Marrowgate/Bonus_{}", kind), {40, 1, -30}, {realtime::Custom{info}}, true);
    };
    // Placed before the player joins: one is due already, the other comes due 10 s later, while he
    // is in the battle. He must see neither.
    create("Silver", {.amount = 60, .appearanceTime = host.client.Time()});
    create("Health", {.appearanceTime = host.client.Time() + 10, .pointIndex = 1});
    // With 1e300 as the next time no bonus would ever come, so the five expected at the end prove
    // that the new master sets a time of his own.
    host.client.CurrentRoom()->SetCustomProperties({{"bc", 1}, {"nbr", 1e300}, {"stake", 8}, {"goldLeader", 7}});
    battle.Enter().Run(11);
    battle.Get<GameData>().rules.maxInactivityTime = 1e6;
    EXPECT_EQ(BonusDispatcher::BonusItems().size(), 2u);
    EXPECT_THAT(Shown(), IsEmpty());
    EXPECT_EQ(std::pair(GoldRush::TotalStake(), GoldRush::Leader()), std::pair(8, 7));

    // The new master is kept away from the old pick-ups, so that they disappear by being cleared
    // and not by being taken.
    GoTo(battle, -OPEN_GROUND);
    host.Leave();
    battle.Run(1);
    EXPECT_THAT(BonusDispatcher::BonusItems(), IsEmpty());
    EXPECT_EQ(InRoom(battle, "bc"), 0);
    battle.RunUntil([] { return Shown().size() == 5; }, 32);
}

TEST(PickUps, EachKindDoesWhatItsNameSays) {
    Fight fight;
    GoTo(fight, OPEN_GROUND);
    VehicleController& me = fight.Me();
    // A copy of the values before the boosters, to compare with later.
    const TankData before = me.Data();
    // Leaves almost no armour, so that the effect of "Health" can be seen.
    me.SetArmor(1);
    for (const char* kind : {"Gold", "Silver", "Experience", "GoldRush", "Health", "Fuel", "Attack", "Reload",
                             "Speedup", "Landmine", "Missile"}) {
        // Half a metre beside the model's edge, and appearing where he already stands.
        const auto item = Put(fight, kind, OPEN_GROUND + glm::vec3(1, 0, 0), {.amount = 1, .appearanceTime = .1});
        fight.Run(0.3);
        EXPECT_FALSE(item) << kind;
    }
    // One notice for each kind, in the order of the loop. Two kinds go by another name here:
    // Speedup is announced as Boost and Missile as MissileShell.
    EXPECT_THAT(fight.hud.notices, ElementsAre("Gold 1", "Silver 1", "Experience 1", "GoldRush 1", "Health 1", "Fuel 1",
                                               "Attack 1", "Reload 1", "Boost 1", "Landmine 1", "MissileShell 1"));
    EXPECT_EQ(Fight::Statistic("EarnedGold"), 2) << "the pot counts too";
    EXPECT_EQ(me.Armor(), me.MaxArmor());
    EXPECT_NEAR(me.Attack(), before.attack * 1.3, 1);
    EXPECT_NEAR(me.ROF(), before.rof * 1.2, .01);
    EXPECT_NEAR(me.Speed(), before.speed * 1.25, .01);
    // "Attack" was taken about 1.5 s before, so the booster still works after some 18.5 s and has
    // ended after 22.5 s, when the attack is back at its exact old value.
    fight.Run(17);
    EXPECT_GT(me.Attack(), before.attack);
    fight.Run(4);
    EXPECT_EQ(me.Attack(), before.attack);
}

TEST(PickUps, OneGrowsOnceItsOwnerLiesAndDoesNotFillThePictureBetweenTheLensAndTheSoldier) {
    Battle battle;
    GoTo(battle, OPEN_GROUND);
    const glm::vec3 soldier = battle.Me().Position(), lens = engine::Camera::Main()->Owner().WorldPosition();
    // The way is a share of the line from the lens to the soldier: .5 is halfway between them, 1.5
    // lies behind him. The factor with y = 0 brings the point down to the ground.
    const auto scaleAt = [&](float way) {
        const auto item = Put(battle, "Experience", glm::mix(lens, soldier, way) * glm::vec3(1, 0, 1));
        // Half a second after its creation it is still tiny in both places; the difference shows
        // after .7 s more.
        battle.Run(.5);
        EXPECT_LT(item->Owner().Child("model")->Scale().x, .1);
        battle.Run(.7);
        return item->Owner().Child("model")->Scale().x;
    };
    EXPECT_LT(scaleAt(.5f), .5);
    EXPECT_EQ(scaleAt(1.5f), 1);
}

TEST(PickUps, OneThatIsDroppedInTheMiddleOfAFrameIsNotDrawnFullGrown) {
    Battle battle;
    // The delayed call creates the pick-up while a frame is being worked on, so its first picture
    // may come before its own update.
    engine::CallLater(engine::On(&battle.Client(), [&] { Put(battle, "Silver", OPEN_GROUND); }), .1);
    std::vector<float> drawn;
    const auto look = [&] {
        for (const BonusItem* item : Shown()) drawn.push_back(item->Owner().Child("model")->Scale().x);
    };
    engine::FrameLoop::Current().onDraw.Add(engine::On(look));
    battle.Run(.3);
    // Each() also holds for an empty list, so the test must make sure that something was drawn.
    EXPECT_THAT(drawn, AllOf(Not(IsEmpty()), Each(Lt(.1f))));
}

TEST(PickUps, TheFirstRequestInAPlayersOwnNameWinsAndAClanmateGetsLess) {
    Battle battle;
    Guest &ann = battle.AddPlayer("Ann"), &bob = battle.AddPlayer("Bob");
    // Ann is in the clan of the pick-up's owner, Bob is not.
    Battle::DataOf(battle.Me()).clanName = Battle::DataOf(Battle::UnitOf(ann)).clanName = "Owls";
    const int id = Put(battle, "Silver", OPEN_GROUND, {.amount = 200, .ownerId = battle.Me().PlayerId()})->Id();
    // Bob asks in Ann's name. The sender does not match the player in the request, so nothing is
    // given and the pick-up stays.
    battle.SendFrom(bob, EventId::TryingTakeItem, EventInfo_II(id, ann.ActorNumber()));
    EXPECT_EQ(Shown().size(), 1u);

    for (Guest* guest : {&ann, &bob})
        battle.SendFrom(*guest, EventId::TryingTakeItem, EventInfo_II(id, guest->ActorNumber()));
    // Ann asked first and gets 80 of the 200, two fifths, as a clanmate of the owner. Bob's
    // request comes too late and is not answered with an item.
    EXPECT_THAT(Battle::GotBy(ann, EventId::ItemTaken),
                ElementsAre(EventInfo_III(int(BonusType::Silver), 80, ann.ActorNumber()).ToString()));
    EXPECT_THAT(Battle::GotBy(bob, EventId::ItemTaken), IsEmpty());
    EXPECT_THAT(Shown(), IsEmpty());
}

TEST(PickUps, AMasterGivesOnlyWhatThePlayerTouchesAndThatOnce) {
    Battle battle(Battle::Mode::Deathmatch, Battle::Start::InHangar);
    Guest& host = battle.AddHost();
    battle.Enter();
    const BonusInfo info{.amount = 60, .appearanceTime = battle.Client().Time()};
    host.Instantiate("Marrowgate/Bonus_Silver", OPEN_GROUND, {realtime::Custom{info}}, true);
    // Listen returns a list that goes on filling, so the same reference is checked again after
    // each step.
    const auto& silver = battle.Listen(EventId::SilverAcquired);
    const auto grant = [&](BonusType type) {
        battle.SendFrom(host, EventId::ItemTaken, EventInfo_III(int(type), 60, battle.Me().PlayerId()));
    };
    // The player is nowhere near the pick-up and has asked for nothing, so even the master's word
    // gives him no silver.
    grant(BonusType::Silver);
    EXPECT_THAT(silver, IsEmpty());

    GoTo(battle, OPEN_GROUND);
    EXPECT_THAT(Battle::GotBy(host, EventId::TryingTakeItem), SizeIs(1));
    // Gold does not match the silver he touched, the first Silver does, and the second finds no
    // open request any more.
    for (const BonusType type : {BonusType::Gold, BonusType::Silver, BonusType::Silver}) grant(type);
    EXPECT_THAT(silver, SizeIs(1));
}

TEST(PickUps, AllThatThePlayerTouchesOnASlowLineAreHisInWhateverOrder) {
    Battle battle(Battle::Mode::Deathmatch, Battle::Start::InHangar);
    Guest& host = battle.AddHost();
    battle.Enter();
    const BonusInfo info{.amount = 60, .appearanceTime = battle.Client().Time()};
    std::vector<int> piles;
    for (const glm::vec3& place : {OPEN_GROUND, -OPEN_GROUND})
        piles.push_back(host.Instantiate("Marrowgate/Bonus_Silver", place, {realtime::Custom{info}}, true));
    const auto& silver = battle.Listen(EventId::SilverAcquired);
    // Both are touched before the host answers, so two requests are open at once, in the reverse
    // order of the piles' creation.
    for (const glm::vec3& place : {-OPEN_GROUND, OPEN_GROUND}) GoTo(battle, place);
    for (const int pile : {piles[1], piles[0]}) {
        // The answer names the kind, the amount and the player but not the pile, so the two open
        // requests look alike. Each must still be paid, although its pile is destroyed right after
        // the answer.
        battle.SendFrom(host, EventId::ItemTaken, EventInfo_III(int(BonusType::Silver), 60, battle.Me().PlayerId()));
        host.Destroy(pile);
        battle.Run(0.2);
    }
    EXPECT_THAT(silver, SizeIs(2));
}

TEST(PickUps, OneWithBadDataOrNotFromTheMasterIsRefused) {
    Battle battle(Battle::Mode::Deathmatch, Battle::Start::InHangar);
    Guest& host = battle.AddHost();
    Guest& ann = battle.Enter().AddPlayer();
    // Builds valid data unless an argument spoils it. The delay is added to the host's clock, so
    // NAN makes the whole time invalid.
    const auto with = [&](int amount, int point, double delay = 0) {
        return realtime::Array{realtime::Custom{BonusInfo{amount, host.client.Time() + delay, point}}};
    };
    const glm::vec3 place{40, 1, -30};
    // The data is fine here, but Ann is not the master.
    ann.Instantiate("Marrowgate/Bonus_Gold", place, with(1, 0));
    // No data, a bare number, a negative amount, a point out of range and a time that is no number
    // are refused. The last one is valid and shows that a good pick-up still gets through after
    // them; with Ann's that makes six refusals.
    for (const realtime::Array& data : {realtime::Array{}, {7}, with(-1, 0), with(1, 17), with(1, 0, NAN), with(5, 0)})
        host.Instantiate("Marrowgate/Bonus_Gold", place, data, true);
    battle.Run(0.3);
    ASSERT_EQ(BonusDispatcher::BonusItems().size(), 1u);
    EXPECT_EQ(Shown().at(0)->Info().amount, 5);
    EXPECT_EQ(battle.Logged("was refused"), 6);
}

TEST(PickUps, TheFallenDropWhatTheChancesSay) {
    Fight fight;
    Guest& ann = fight.AddPlayer("Ann", 0, OPEN_GROUND);
    auto& chances = fight.Get<GameData>().bonuses.BonusChancesData;
    for (const auto& [gold, silver, experience, type] :
         {std::tuple(1, 0, 0, BonusType::Gold), {0, 1, 0, BonusType::Silver}, {0, 0, 1, BonusType::Experience}}) {
        // One kind has all the weight and the others none, so the random choice has a certain
        // outcome.
        chances = {99, gold, gold, silver, experience};
        fight.Die(ann, fight.Me().PlayerId());
        // The newest pick-up is the last in the list; those of earlier rounds may still lie there.
        const BonusItem& drop = *BonusDispatcher::BonusItems().back();
        EXPECT_EQ(drop.Type(), type);
        EXPECT_TRUE(drop.Visible());
        EXPECT_GE(drop.Info().amount, type == BonusType::Silver ? 50 : 1);
        EXPECT_LT(glm::distance(drop.BonusPosition(), OPEN_GROUND), 1.1f);
        fight.Revive(ann, OPEN_GROUND);
    }
    // Without this table the amount depends on the armour. The values fit steps of 20 with a least
    // amount of 50: 130 is 6.5 steps and gives 120, 131 gives 140, and 37 would give 40 but is
    // raised to 50.
    fight.Get<GameData>().bonuses.BonusAmountsData.reset();
    for (const auto& [armor, silver] : {std::pair(37, 50), {130, 120}, {131, 140}}) {
        Battle::DataOf(fight.Me()).maxArmor = armor;
        EXPECT_EQ(BonusDispatcher::SilverBonusAmount(fight.Me(), 0), silver);
    }
}

TEST(PickUps, TheResultsAndTheHangarShowWhatWasSpentAndFound) {
    constexpr int LANDMINE = 3;
    Battle battle(Battle::Mode::Deathmatch, Battle::Start::InHangar);
    const ProfileInfo& profile = battle.Get<ProfileInfo>();
    // Copies of both numbers, since the profile changes through the reference while the test runs.
    const auto [gold, mines] = std::pair(profile.Gold(), profile.consumableInventory.at(LANDMINE));
    *BattleInventory::battleInventoryList = {LANDMINE, -1, -1};
    GoTo(battle.Enter(), OPEN_GROUND);
    // Lays the one landmine from the first slot; it has to be missing from the inventory at the
    // end.
    battle.Take("--wait 6 --hold Digit1 0.1");
    // The amount matters for gold and silver. The other two are counted by use, so each adds one
    // to the result in spite of its 0.
    for (const auto& [kind, amount] : {std::pair("Gold", 1), {"Silver", 60}, {"Health", 0}, {"Attack", 0}}) {
        Put(battle, kind, OPEN_GROUND, {.amount = amount});
        battle.Run(2);
    }
    battle.Take("--click btnBattleSettings --click btnExitToHangar --until results --wait 3");

    const Http::BattleResult& result = battle.Get<Http::BattleServer>().result;
    EXPECT_EQ(std::tuple(result.gold, result.silverBase, result.heals, result.attackBoosters), std::tuple(1, 60, 1, 1));
    EXPECT_THAT(battle.Read(), IsSupersetOf({"text: Gold", "text: +60"}));
    // The profile has to agree with the results: the gold found is added and the landmine used is
    // gone.
    EXPECT_EQ(std::pair(profile.Gold(), profile.consumableInventory.at(LANDMINE)), std::pair(gold + 1, mines - 1));
}

TEST(GoldRush, TheBestOtherPlayerLeadsAndDropsThePotOnce) {
    Fight fight;
    Guest &ann = fight.AddPlayer("Ann"), &bob = fight.AddPlayer("Bob", 0, OPEN_GROUND);
    // The player's score of 100 does not make him the leader, and Ann has a death more than Bob,
    // so Bob is expected.
    fight.Me().Statistics().score = 100;
    Battle::UnitOf(ann).Statistics().deaths = 1;
    for (int gold : {80, 25}) fight.SendFrom(ann, EventId::GoldRushPlayerStakes, EventInfo_I(gold));
    // The stakes of 80 and 25 leave 90 in the pot, not their sum of 105.
    EXPECT_EQ(std::pair(InRoom(fight, "stake"), InRoom(fight, "goldLeader")), std::pair(90, bob.ActorNumber()));

    // Ann does not lead, so her end drops nothing; only Bob's brings out the pot.
    fight.SendFrom(ann, EventId::TankOutOfTime, EventInfo_I(ann.ActorNumber()));
    EXPECT_THAT(Shown(), IsEmpty());
    fight.SendFrom(bob, EventId::TankOutOfTime, EventInfo_I(bob.ActorNumber()));
    ASSERT_EQ(Shown().size(), 1u);
    EXPECT_EQ(std::pair(Shown()[0]->Type(), Shown()[0]->Info().amount), std::pair(BonusType::GoldRush, 90));
    fight.SendFrom(ann, EventId::GoldRushPlayerStakes, EventInfo_I(2));
    // After the drop the stake keeps its 90 and the leader is 0. A later stake changes neither, so
    // the pot cannot fall a second time.
    EXPECT_EQ(std::pair(InRoom(fight, "stake"), InRoom(fight, "goldLeader")), std::pair(90, 0));
}

TEST(GoldRush, TheServerKnowsWhoHasWonThePot) {
    Battle battle;
    Guest &ann = battle.AddPlayer("Ann"), &bob = battle.AddPlayer("Bob");
    const int id = Put(battle, "GoldRush", OPEN_GROUND, {.amount = 6})->Id();
    // Ann's request comes first, so the pot is hers.
    for (Guest* guest : {&ann, &bob})
        battle.SendFrom(*guest, EventId::TryingTakeItem, EventInfo_II(id, guest->ActorNumber()));
    // Asks the server's own records, not the clients. A wrong amount is refused without using up
    // Ann's claim, as the right one is accepted afterwards; Bob gets nothing, however little he
    // claims.
    battle.server.Visit([&](backend::World& world) {
        const auto hasWon = [&](std::int64_t playerId, int gold) {
            return world.roomStays.TakePot(world.roomStays.LastRoomOf(playerId), playerId, gold);
        };
        EXPECT_FALSE(hasWon(ann.playerId, 7));
        EXPECT_TRUE(hasWon(ann.playerId, 6));
        EXPECT_FALSE(hasWon(bob.playerId, 1));
    });
}

TEST(GoldRush, ALeaderWithPermissionCollectsThePotAtHisTimeOut) {
    Battle battle;
    const int myId = battle.Me().PlayerId();
    battle.AddPlayer();
    battle.Client().CurrentRoom()->SetCustomProperties(
        {{"stake", 12}, {"goldLeader", myId}, {"awardPermission", true}});
    const auto& gold = battle.Listen(EventId::GoldAcquired);
    // The properties have to reach the player before his time runs out.
    battle.Run(0.2);
    Dispatcher::Send(EventId::TankOutOfTime, EventInfo_I(myId));
    battle.Run(0.2);
    // With the permission the pot goes straight to the leader: he receives the 12, nothing falls
    // to the ground, and stake, leader and permission are all reset.
    EXPECT_THAT(gold, ElementsAre(EventInfo_I(12).ToString()));
    EXPECT_EQ(std::tuple(InRoom(battle, "stake"), GoldRush::Leader(), GoldRush::AwardPermission()),
              std::tuple(0, 0, false));
    EXPECT_THAT(Shown(), IsEmpty());
}

TEST(GoldRush, ALeaderWhoFleesOrIsCutOffLeavesThePotEvenAsTheMaster) {
    // Two cases: an ordinary player leads and leaves while the tested player is the master, or the
    // master himself leads and is cut off, so that the tested player must first take over.
    for (const bool isMaster : {false, true}) {
        Battle battle(Battle::Mode::Deathmatch, Battle::Start::InHangar);
        Guest* host = isMaster ? &battle.AddHost() : nullptr;
        if (host) battle.Spawn(*host, Battle::Describe(*host), OPEN_GROUND);
        battle.Enter();
        Guest& leader = host ? *host : battle.AddPlayer("Ann", 0, OPEN_GROUND);
        // The room is changed through whichever client is the master in this case.
        const realtime::Client& master = host ? host->client : battle.Client();
        master.CurrentRoom()->SetCustomProperties({{"stake", 30}, {"goldLeader", leader.ActorNumber()}});
        battle.Run(0.3);
        ASSERT_EQ(GoldRush::Leader(), leader.ActorNumber());
        // A cut line sends no farewell, unlike Leave(), so the loss has to be noticed by the
        // others.
        if (isMaster) leader.Faults().isCut = true;
        else leader.Leave();
        battle.Run(0.5);
        ASSERT_EQ(Shown().size(), 1u) << isMaster;
        EXPECT_EQ(std::pair(Shown()[0]->Type(), Shown()[0]->Info().amount), std::pair(BonusType::GoldRush, 30));
        // The pot has to lie near the place where the leader stood, although his unit is gone.
        EXPECT_LT(glm::distance(Shown()[0]->BonusPosition(), OPEN_GROUND), 3);
        EXPECT_EQ(InRoom(battle, "goldLeader"), 0);
    }
}

TEST(GoldRush, AMastersSuccessorDropsNoPotThatWasDroppedBefore) {
    Battle battle(Battle::Mode::Deathmatch, Battle::Start::InHangar);
    Guest& host = battle.AddHost();
    Guest& leader = battle.Enter().AddPlayer("Ann", 0, OPEN_GROUND);
    host.client.CurrentRoom()->SetCustomProperties({{"stake", 30}, {"goldLeader", leader.ActorNumber()}});
    battle.Run(0.3);
    leader.Leave();
    battle.Run(0.2);
    // The host is a bare client, so the test sets by hand what a drop leaves behind: no leader,
    // but the stake still at 30.
    host.client.CurrentRoom()->SetCustomProperties({{"goldLeader", 0}});
    battle.Run(0.2);
    // The player becomes the master now and finds a stake of 30. With 0 as the leader he must not
    // drop it again.
    host.Leave();
    battle.Run(0.5);
    EXPECT_TRUE(battle.Client().IsMasterClient());
    EXPECT_THAT(Shown(), IsEmpty());
}

TEST(GoldRush, ABotThatIsRemovedLeavesThePot) {
    Battle battle(Battle::Mode::Deathmatch, Battle::Start::InBattle, Battle::Opponents::Bots);
    // The stake needs another unit that can lead, so the test waits until a bot has joined the
    // player.
    battle.RunUntil([] { return BattleController::allVehicles->size() > 1; }, 15);
    GoldRush::PlayerStake(12);
    battle.Run(0.2);
    ASSERT_TRUE(IBotRoster::IsBotId(GoldRush::Leader()));
    // A removed bot neither dies nor leaves the room as a client does, yet its pot of 12 must be
    // dropped just the same.
    IBotRoster::Current->KickBot(GoldRush::Leader());
    battle.Run(0.2);
    ASSERT_EQ(Shown().size(), 1u);
    EXPECT_EQ(std::pair(Shown()[0]->Type(), Shown()[0]->Info().amount), std::pair(BonusType::GoldRush, 12));
}

}  // namespace
