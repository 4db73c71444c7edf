// One bot in the main street of the first map, and whole battles.
#include "engine/graphics/Camera.h"
#include "engine/navigation/NavAgent.h"
#include "game/features/battle/bots/BotDispatcher.h"
#include "game/features/battle/bots/brain/AutoMode.h"
#include "game/features/battle/bots/brain/BotAIState.h"
#include "game/features/battle/bots/brain/BotAimingBehaviour.h"
#include "game/features/battle/connection/MasterSwitcher.h"
#include "game/features/battle/items/BaseTurret.h"
#include "game/features/battle/pickups/BonusItem.h"
#include "game/features/battle/weapons/FirearmsController.h"
#include "game/state/catalogue/consumables/ConsumableCatalog.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/BotRules.h"
#include "game/state/config/rules/GameRules.h"
#include "realtime/objects/NetworkObjects.h"
#include "realtime/objects/NetworkView.h"
#include "support/BotBattle.h"

using namespace testing;
using Bots::BotAI;
using Bots::BotState;
using Kind = BotBattle::Kind;

namespace {
constexpr glm::vec3 STREET{0, 0, -40}, NORTH{0, 0, 1};
// About 122 metres from STREET, far beyond the 30 at which the perception test expects a player to
// go unnoticed.
constexpr glm::vec3 OUT_OF_TOWN{120, 0, -60};

/// A bot who stands in the street and looks north, while the player is out of his sight.
struct Street : BotBattle {
    explicit Street(Kind kind = Kind::Target) {
        // The player is moved before the bot exists, so that the bot never has him in view. The
        // half second lets the bot start up before he is put in his place.
        PutMe(OUT_OF_TOWN);
        bot = &AddBot(kind);
        Run(.5);
        Put(*bot, STREET, NORTH);
    }
    void PutMe(const glm::vec3& place) { Me().Owner().SetWorldPosition(place); }
    /// Keeps him standing and looking north.
    void Hold(double seconds) {
        // At the pace of .12 per unit of speed he makes about a millimetre a second, so a goal to
        // the north turns him without moving him. It is set anew each frame because his brain goes
        // on choosing goals of its own. The low speed stays after the call.
        Bot().SetSpeed(.01f);
        Play(seconds, [&] {
            bot->NavMeshAgent()->SetDestination(STREET + NORTH * 10.f);
            return false;
        });
    }
    /// The states that he goes through.
    std::set<BotState> States(double seconds, const std::function<void()>& eachFrame) {
        // A set tells which states occurred, not their order or length. The callback comes first
        // in each frame, so that the state is read with everybody in place.
        std::set<BotState> states;
        Play(seconds, [&] {
            eachFrame();
            states.insert(bot->GetBotState());
            return false;
        });
        return states;
    }
    engine::Ref<BonusItem> PutBonus(const glm::vec3& place) {
        BonusInfo info;
        // Stamped with the room's present time, so the pick-up counts as having just appeared.
        info.appearanceTime = Client().Time();
        return Get<realtime::NetworkObjects>()
            .InstantiateRoomObject("Marrowgate/Bonus_Silver", place + glm::vec3(0, .5f, 0), {1, 0, 0, 0},
                                   {realtime::Custom{info}})
            ->Get<BonusItem>();
    }
    VehicleController& Bot() const { return bot->SlaveController(); }

    // Set by the constructor. It must not be followed once the bot has been removed from the
    // battle.
    engine::Ref<BotAI> bot;
};

TEST(BurstRule, AllowsABurstAndRefusesAPauseInTurn) {
    Stage stage;
    const auto shots = [](const Bots::BurstRule::Sizes& sizes) {
        Bots::BurstRule rule;
        std::string fired;
        for (int shot = 0; shot < 14; ++shot) fired += rule.AllowsShot(sizes) ? 'x' : '.';
        return fired;
    };
    // With a burst of 3 and a pause of 2, five shots pass first, then two are refused, then four
    // pass before the next two refusals. The rule keeps its count between calls, so each run needs
    // a fresh one.
    EXPECT_EQ(shots({.burst = 3, .pause = 2}), "xxxxx..xxxx..x");
    EXPECT_EQ(shots({.burst = 3, .pause = 0}), "xxxxxxxxxxxxxx");
}

TEST(BotMove, TheAxesLeadToTheCornerWhileHeFacesHisAim) {
    // He stands at the origin and aims north, so x is the step to his right and y the step
    // forward. The corner is 5 away but the axes have length 1, and the height of the aim plays no
    // part.
    const std::pair<glm::vec3, glm::vec2> cases[] = {
        {{0, 0, 5}, {0, 1}}, {{0, 0, -5}, {0, -1}}, {{5, 0, 0}, {1, 0}}, {{-5, 0, 0}, {-1, 0}}};
    for (const auto& [corner, axes] : cases)
        EXPECT_LT(glm::distance(BotAI::AxesTowards({}, corner, {0, 1.2f, 9}), axes), 1e-3);
}

TEST(BotMove, HeWalksAtThePaceOfHisSpeedAndFleesAndStandsAfterABlast) {
    Street street;
    // Speeds of 40 and 20 give 4.8 and 2.4 metres a second. Even the faster covers less than half
    // of the 10 metres in the second that is run, so he is still under way when measured.
    for (const float speed : {40.f, 20.f}) {
        street.Bot().SetSpeed(speed);
        BotBattle::Put(*street.bot, STREET, NORTH);
        street.bot->NavMeshAgent()->SetDestination(STREET + NORTH * 10.f);
        street.Run(1);
        EXPECT_NEAR(glm::length(street.bot->NavMeshAgent()->Velocity()), speed * .12, .1);
    }
    Dispatcher::Send(EventId::StunBehaviourStart, EventInfo_IV(street.Bot().PlayerId(), STREET));
    // Sampled .4, .8, 1.2 and 1.6 seconds after the blast: he is first on the run, then stands for
    // two samples, then moves again. The agent and the soldier's own movement have to agree each
    // time.
    for (const bool isStopped : {false, true, true, false}) {
        street.Run(.4);
        EXPECT_EQ(street.bot->NavMeshAgent()->IsStopped(), isStopped);
        EXPECT_EQ(street.bot->SoldierControllerSlave().IsMoving(), !isStopped);
    }
}

TEST(BotPerception, HeNoticesOnlyAnEnemyInFrontOfHimAndWithinHisRange) {
    Street street;
    street.Get<GameData>().bots.targetHumanChance = 0;
    street.Hold(3);
    // Five metres behind him is near enough but out of view, 30 ahead is in view but too far, and
    // 15 ahead is both. The case that gives him a target comes last, so that a target still held
    // cannot spoil the other two.
    for (const auto& [metres, isNoticed] : {std::pair(-5.f, false), {30.f, false}, {15.f, true}}) {
        street.PutMe(STREET + NORTH * metres);
        street.Hold(1);
        EXPECT_EQ(street.bot->Perception().Target() == &street.Me(), isNoticed) << metres;
    }
    street.PutMe(OUT_OF_TOWN);
    street.Hold(2.1);
    // Asks only whether the target is in sight or close; he may still remember who it was.
    EXPECT_FALSE(street.bot->Perception().IsCurrentTargetVisibleOrClose());
}

TEST(BotPerception, HeTurnsOnANearerAttackerAndForgetsOneWhoLeaves) {
    Street street;
    // About 102 metres from the bot against the player's 122, so a hit by Near is one by the
    // nearer enemy.
    Guest& near = street.AddPlayer("Near", 0, {100, 0, -60});
    const auto hitBy = [&](int attackerId) {
        street.bot->Perception().OnTakesDamage(attackerId);
        return street.bot->Perception().Target() ? street.bot->Perception().Target()->PlayerId() : 0;
    };
    // Neither his own id nor one that nobody has gives him a target. A first attacker is taken, a
    // nearer one replaces him, and a farther one then changes nothing.
    EXPECT_EQ(hitBy(street.Bot().PlayerId()), 0);
    EXPECT_EQ(hitBy(777), 0);
    EXPECT_EQ(hitBy(street.Me().PlayerId()), street.Me().PlayerId());
    EXPECT_EQ(hitBy(near.ActorNumber()), near.ActorNumber());
    EXPECT_EQ(hitBy(street.Me().PlayerId()), near.ActorNumber());
    near.client.Disconnect();
    street.Run(1);
    EXPECT_EQ(street.bot->Perception().Target(), nullptr);
}

TEST(BotPerception, APickUpIsClaimedByOneBotAndFreeAgainWhenHeIsDeadOrGone) {
    for (const bool isKilled : {true, false}) {
        Street street;
        street.Get<GameData>().bots.targetHumanChance = 100;
        // Longer than the rest of the test, so the killed bot cannot come back and claim the item
        // again.
        street.Get<GameData>().rules.respawnTime = 60;
        const glm::vec3 place = STREET + NORTH * 12.f;
        const engine::Ref<BonusItem> item = street.PutBonus(place);
        // He is put back each frame, so he can choose the pick-up as his goal but not reach it.
        // Reaching it would end the claim that the test is about.
        street.Play(5, [&] {
            BotBattle::Put(*street.bot, STREET, NORTH);
            return glm::distance(street.bot->NavMeshAgent()->Destination(), place) < 1;
        });
        // Slow enough to leave the item lying while the second bot is asked: .12 metres a second
        // over a way of 12 metres.
        street.Bot().SetSpeed(1);
        BotAI& second = street.AddBot(Kind::Target);
        street.Run(.1);
        EXPECT_EQ(second.Perception().CheckBonusItemExists(), nullptr);

        // Death is played by hand: the armour is emptied first, so that he is already dead for
        // whoever hears the event.
        if (isKilled) street.Bot().SetArmor(0);
        if (isKilled) Dispatcher::Send(EventId::TankKilled, EventInfo_II(street.Bot().PlayerId(), 0));
        else street.RemoveBot(*street.bot);
        street.Play(6, [&] {
            // Put back only until he makes for the item; from then on he has to be left to walk.
            // The reference turns null if the item is destroyed on being taken, so both outcomes
            // count.
            if (glm::distance(second.NavMeshAgent()->Destination(), place) > 1) BotBattle::Put(second, STREET, NORTH);
            return !item || item->IsTaken();
        });
        EXPECT_TRUE(!item || item->IsTaken()) << (isKilled ? "dead" : "gone");
    }
}

TEST(BotDecisions, HeStandsToShootAtABackAndBacksAwayFromANearEnemy) {
    Street street(Kind::Tutorial);
    const auto statesWith = [&](float metres, const glm::vec3& facing) {
        // Repeated every frame, or the bot would walk off and the distance and the angle would no
        // longer be those of the case. The player is north of him, so facing NORTH shows him the
        // back.
        const auto place = [&] {
            street.bot->Owner().SetWorldPosition(STREET);
            street.PutMe(STREET + NORTH * metres);
            BotBattle::Face(street.Me().Position() + facing);
        };
        // The first two seconds are thrown away, as they may still hold states left from the case
        // before.
        street.States(2, place);
        return street.States(4, place);
    };
    // The player is still far out of sight, and the hit is what makes him the target.
    street.bot->Perception().OnTakesDamage(street.Me().PlayerId());
    EXPECT_THAT(statesWith(15, NORTH), UnorderedElementsAre(BotState::PositionHold, BotState::Agression));
    EXPECT_THAT(statesWith(15, -NORTH), ElementsAre(BotState::Agression));
    // Contains and not an exact set, since at 4 metres he may pass through other states as well.
    EXPECT_THAT(statesWith(4, -NORTH), Contains(BotState::KeepDistanceState));
    EXPECT_EQ(street.Me().Armor(), street.Me().MaxArmor()) << "a bot of the tutorial has fired";
}

TEST(BotDecisions, HeReloadsStandingUnlessHeIsFacedAndRecoversWhileHeIsWeaker) {
    Street street(Kind::Tutorial);
    street.bot->Perception().OnTakesDamage(street.Me().PlayerId());
    const auto keepPlaces = [&](const glm::vec3& facing) {
        street.bot->Owner().SetWorldPosition(STREET);
        street.PutMe(STREET + NORTH * 15.f);
        BotBattle::Face(street.Me().Position() + facing);
    };
    for (const auto& [facing, stands] : {std::pair(NORTH, true), {-NORTH, false}}) {
        // A reload left from the first round would make the second start in the wrong state.
        street.Bot().EndReload();
        street.States(3, [&] { keepPlaces(facing); });
        street.Play(3, [&] {
            keepPlaces(facing);
            // Begun again each frame, so that a reload is under way whenever the brain next makes
            // its choice.
            street.Bot().BeginReload();
            return street.bot->GetBotState() == BotState::ReloadingState;
        });
        // An assertion that ends the test, because whether he stands tells nothing unless he is
        // reloading.
        ASSERT_EQ(street.bot->GetBotState(), BotState::ReloadingState);
        EXPECT_EQ(street.bot->NavMeshAgent()->IsStopped(), stands);
    }

    street.Bot().EndReload();
    // A quarter of his armour against an unhurt player makes him the weaker one. He is given two
    // seconds to change his mind before the states are collected.
    street.Bot().SetArmor(street.Bot().MaxArmor() / 4);
    street.States(2, [&] { keepPlaces(-NORTH); });
    EXPECT_THAT(street.States(3, [&] { keepPlaces(-NORTH); }),
                AllOf(Contains(BotState::Restoration), Not(Contains(BotState::Agression))));
}

TEST(BotDecisions, OnceAllPlayersAreDeadTheTeamsHuntEachOther) {
    BotBattle battle(Battle::Mode::Team);
    for (int bot = 0; bot < 3; ++bot) battle.AddBot(Kind::Tutorial);
    const auto brains = BotBattle::Brains();
    const auto isBerserk = [](const BotAI* brain) { return brain->GetBotState() == BotState::BerserkerState; };
    const auto ofTeam = [&](int teamId) -> VehicleController& {
        for (const BotAI* brain : brains)
            if (brain->SlaveController().TeamId() == teamId) return brain->SlaveController();
        // Stops the test with a clear reason if the bots were not spread over both teams.
        throw std::runtime_error("the team has no bot");
    };
    VehicleController &mate = ofTeam(battle.Me().TeamId()), &foe = ofTeam(1 - battle.Me().TeamId());
    // The hit below has to kill, which it could not do during the protection after a spawn.
    battle.RunUntil([&] { return !battle.Me().IsInvulnerable(); });
    EXPECT_TRUE(std::ranges::none_of(brains, isBerserk));

    Dispatcher::Send(EventId::ShellHit, EventInfo_IIIIV(battle.Me().PlayerId(), battle.Me().MaxArmor() * 10,
                                                        foe.PlayerId(), int(ShellType::Usual)));
    battle.Play(5, [&] { return std::ranges::all_of(brains, isBerserk); });
    EXPECT_TRUE(std::ranges::all_of(brains, isBerserk));

    // The two are 86 metres apart, well past the 30 at which an enemy goes unnoticed, yet the foe
    // must head for within 3 metres of the other.
    BotBattle::Put(foe.Part<BotAI>(), STREET, NORTH);
    BotBattle::Put(mate.Part<BotAI>(), {-1, 0, 46}, NORTH);
    battle.Run(.2);
    EXPECT_LT(glm::distance(foe.Part<BotAI>().NavMeshAgent()->Destination(), mate.Position()), 3);
}

TEST(BotPerception, AfterAKillHeLeavesHisWayForAPickUpNearby) {
    Street street;
    const Guest& victim = street.AddPlayer("Victim", 0, {100, 0, -60});
    // Four metres behind him as he looks north, so that he does not go for it unprompted. The
    // check before the kill proves this, and without it the last one would show nothing.
    const glm::vec3 place = STREET - NORTH * 4.f;
    const auto headsForIt = [&] { return glm::distance(street.bot->NavMeshAgent()->Destination(), place) < 1; };
    BotBattle::Put(*street.bot, STREET, NORTH);
    street.Hold(1.5);
    street.PutBonus(place);
    street.Run(1.5);
    ASSERT_FALSE(headsForIt());

    // The victim comes first and the killer second; it is being the killer that makes him look
    // around for pick-ups.
    Dispatcher::Send(EventId::TankKilled, EventInfo_II(victim.ActorNumber(), street.Bot().PlayerId()));
    street.Run(1.3);
    EXPECT_TRUE(headsForIt());
}

TEST(BotAiming, HeAimsAtAHostileTurretOnlyIfHisDrawAllowsIt) {
    Street street(Kind::Tutorial);
    const int turretId =
        street.Get<GameData>().consumables.MiscBattleItemID.at(ConsumableCatalog::MiscGameItem::Turret);
    const engine::Ref<BaseTurret> turret =
        BattleItem::Create(street.Get<realtime::NetworkObjects>(), "Turret", street.Me(), turretId, OUT_OF_TOWN)
            ->Get<BaseTurret>();
    // Placed 2 metres to the side and 5 ahead, so that aiming at it differs clearly from looking
    // straight north.
    turret->Owner().SetWorldPosition(STREET + glm::vec3(2, 0, 5));
    // Keeps him alive through two rounds of five seconds beside a hostile turret.
    street.Bot().SetIsInvulnerable(true);
    for (const bool isAllowed : {false, true}) {
        // Set by hand in place of the draw. The turret is his target in both rounds, and only the
        // point he aims at may differ.
        street.bot->IsAllowTurretTargetAttack = isAllowed;
        street.Hold(5);
        ASSERT_EQ(street.bot->Perception().TargetTurret(), turret.Get());
        const glm::vec3 aim = street.bot->BotAimingBehaviour().CurrentAimingPoint();
        EXPECT_EQ(glm::distance(aim, turret->CritAimPoint()) < .1f, isAllowed);
    }
}

TEST(BotBrain, AfterAChangeOfMasterThereAndBackHeFightsOn) {
    Street street(Kind::Agressor);
    Guest& other = street.AddPlayer("Other", 0, OUT_OF_TOWN + NORTH * 5.f);
    street.Get<GameData>().bots.targetHumanChance = 100;
    // One absence is very short and one lasts two seconds, so the return is tried both soon after
    // the loss and once it has settled.
    for (const double away : {.2, 2.}) {
        // Raised with the successor's number before the room changes its master, while the bot is
        // still ours.
        Bots::BotAI::LostMasterStatusEvent->Raise(other.ActorNumber());
        street.Client().CurrentRoom()->SetMasterClient(*street.Client().CurrentRoom()->OtherPlayers().front());
        street.Run(away);
        EXPECT_FALSE(street.Bot().IsMine());
        // Both must be false: the brain is off and the dispatcher no longer lists him.
        EXPECT_FALSE(street.bot->IsEnabled() || BotDispatcher::IsPlayerBot(street.Bot().PlayerId()));

        auto& room = *other.client.CurrentRoom();
        // Seen from the other client, the first of the other players is the local one, so the room
        // comes back to us.
        room.SetMasterClient(*room.OtherPlayers().front());
        street.Run(1);
        ASSERT_TRUE(street.Bot().IsMine() && BotDispatcher::IsPlayerBot(street.Bot().PlayerId()));
    }
    BotBattle::Put(*street.bot, STREET, NORTH);
    street.PutMe(STREET + NORTH * 12.f);
    street.bot->Perception().OnTakesDamage(street.Me().PlayerId());
    street.Play(40, [&] { return street.Me().IsDead(); });
    EXPECT_TRUE(street.Me().IsDead());
    // The kill must also clear his target, or he would go on fighting the dead.
    EXPECT_EQ(street.bot->Perception().Target(), nullptr);
    EXPECT_THAT(street.AllErrors(), IsEmpty());
}

TEST(BotBrain, TakingABotOverAgainAndAgainAddsNoFurtherRoutines) {
    const Street street;
    const std::size_t living = engine::Object::LivingCount();
    // He already has this behaviour. If a take-over left a single object behind, the count would
    // end five higher.
    for (int takeOver = 0; takeOver < 5; ++takeOver) street.bot->SetBotBehaviour(Kind::Target);
    EXPECT_EQ(engine::Object::LivingCount(), living);
}

TEST(BotBrain, UnusableCreationDataIsLoggedAndGivesNoBrain) {
    BotBattle battle;
    TankData data = battle.Me().Data();
    data.playerId = 900;
    // Copied for each round, because the tank data is inserted in front. The bots then get arrays
    // of three, two and one entries, none of which yields a brain.
    for (realtime::Array rest : {realtime::Array{7, 1e9}, realtime::Array{1}, realtime::Array{}}) {
        ++data.playerId;
        rest.insert(rest.begin(), realtime::Custom{data});
        auto& bot = *battle.Get<realtime::NetworkObjects>()
                         .InstantiateRoomObject("Marrowgate/BattleVehicles/BotVehicles/01", STREET, {1, 0, 0, 0}, rest)
                         ->Get<VehicleController>();
        bot.MakeRespawn(false, true, true);
        battle.Run(.5);
        EXPECT_FALSE(bot.Status().isBotAiActive);
    }
    EXPECT_EQ(battle.Logged("gets no brain"), 3);
    // The refusals are logged, but they must not count as errors.
    EXPECT_THAT(battle.errors, IsEmpty());
}

TEST(AutoPlay, SteersTheSoldierOfALaterBattleWhoIsNeverIdleAndTheCameraFollows) {
    Battle battle(Battle::Mode::Deathmatch, Battle::Start::InHangar);
    // So short that standing still for half a second would already count as idle. It goes up to 90
    // before the auto mode is destroyed, as the soldier then waits for a key.
    battle.Get<GameData>().rules.maxInactivityTime = .5;
    // Given in the hangar, so the order has to last until a battle begins.
    battle.Take("--auto-play");
    battle.Enter();
    const glm::vec3 start = battle.Me().Position();
    float furthest = 0;
    int framesInView = 0;
    for (int frame = 0; frame < 500; ++frame) {
        battle.RunFrames();
        furthest = std::max(furthest, glm::distance(start, battle.Me().Position()));
        // Adds 1 for a frame in which the camera looks within 40 degrees of the soldier's heading.
        // More than 350 of 500 are asked for, which leaves room for turns.
        framesInView += engine::Angle(engine::Camera::Main()->Owner().Forward(), battle.Me().Body()->Forward()) < 40;
    }
    EXPECT_GT(furthest, 5);
    EXPECT_GT(framesInView, 350);

    battle.Get<GameData>().rules.maxInactivityTime = 90;
    battle.Me().Part<Bots::AutoMode>().Destroy();
    battle.Run(1);
    const glm::vec3 end = battle.Me().Position();
    // With the auto mode gone, the keys must move him again.
    battle.Take("--hold S 0.5");
    EXPECT_GT(glm::distance(end, battle.Me().Position()), .3);
    EXPECT_THAT(battle.errors, IsEmpty());
}

struct BotsOnEveryMap : TestWithParam<std::tuple<MapId, Battle::Mode>> {};

TEST_P(BotsOnEveryMap, FightAndNeverGetStuck) {
    const auto [map, mode] = GetParam();
    BotBattle battle(mode, Battle::Opponents::Bots, map);
    battle.SteerMeAs(Kind::Agressor);
    // Listening has to begin before the battle is played; the list behind the reference fills as
    // it goes on.
    const auto& kills = battle.Listen(EventId::TankKilled);
    battle.Play(60);
    EXPECT_THAT(BotBattle::Brains(), SizeIs(9));
    EXPECT_THAT(kills, SizeIs(Ge(2)));
    EXPECT_THAT(battle.faults, IsEmpty());
    EXPECT_THAT(battle.AllErrors(), IsEmpty());
}

INSTANTIATE_TEST_SUITE_P(, BotsOnEveryMap,
                         Combine(ValuesIn(BotBattle::Maps()), Values(Battle::Mode::Deathmatch, Battle::Mode::Team)),
                         [](const auto& test) {
                             // Joins map and mode, as each test of the suite needs a name of its
                             // own.
                             return fmt::format("{}_{}", engine::NameOf(std::get<0>(test.param)),
                                                engine::NameOf(std::get<1>(test.param)));
                         });
}  // namespace
