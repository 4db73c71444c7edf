/*
 * Runs whole battles to check how a room is topped up with bots, how they give way to players, and
 * which game runs them when the master changes. Results are read from the tables of
 * BattleController, from the room's properties, which all clients share, and from the log. Where
 * another player has to be master, the test starts in the hangar, so that a guest can open the
 * room and put bots into it before the local player enters. Game time moves through the Run calls,
 * so the seconds given before an expectation are part of what it tests.
 */
#include "game/features/battle/bots/BotDispatcher.h"

#include "engine/animation/Animator.h"
#include "engine/navigation/NavMesh.h"
#include "game/features/battle/bots/SoldierBotController.h"
#include "game/features/battle/bots/TeamEpicenters.h"
#include "game/features/battle/bots/brain/BotAI.h"
#include "game/features/battle/items/BaseTurret.h"
#include "game/features/battle/units/soldier/SoldierAnimator.h"
#include "game/features/matchmaking/RoomProperties.h"
#include "game/features/report/PlayerStat.h"
#include "game/state/catalogue/items/ShopItemPool.h"
#include "game/state/catalogue/units/VehicleInfo.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/BotRules.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/profile/BattleStatistics.h"
#include "realtime/objects/NetworkObjects.h"
#include "realtime/objects/NetworkView.h"
#include "support/Battle.h"

using namespace testing;
using Mode = Battle::Mode;

namespace {
constexpr const char* BOT = "Marrowgate/BattleVehicles/BotVehicles/01";

// Returns a list of its own, so a caller may remove bots or run frames without walking through the
// live table. The bots keep the order of that table, on which some tests rely when they take the
// front one or count up the ids.
std::vector<engine::Ref<VehicleController>> AllBots() {
    std::vector<engine::Ref<VehicleController>> bots;
    for (const auto& [playerId, unit] : *BattleController::allVehicles)
        if (unit->IsBot()) bots.push_back(unit);
    return bots;
}

int BotsOfTeam(int teamId) { return int(std::ranges::count(AllBots(), teamId, &VehicleController::TeamId)); }

/// As the host's game would create one.
void CreateBotOf(Guest& host, int botId, realtime::Array kindAndTime, int armor = 1000) {
    // Everything but the id is taken over from the host's own description.
    TankData bot = Battle::Describe(host);
    bot.playerId = botId;
    // The description must come first: {1, 1e9} is sent as {description, 1, 1e9}.
    kindAndTime.insert(kindAndTime.begin(), realtime::Custom{bot});
    // Ids start at 900, so the bots stand in a row 1 m apart: 900 at x = 0, 904 at x = 4.
    host.Instantiate(BOT, {float(botId - 900), 0, -8}, kindAndTime, true);
    // An armor of 0 gives, for bot 901, btex901 = false and bthl901 = 0, which brings in a bot
    // that is already dead.
    host.client.CurrentRoom()->SetCustomProperties(
        {{fmt::format("btex{}", botId), armor > 0}, {fmt::format("bthl{}", botId), armor}});
}

/// A battle with bots. Their weapons are locked, so that nobody dies unless the test says so.
class RoomOfBots : public Battle {
public:
    explicit RoomOfBots(Mode mode = Mode::Deathmatch, Start start = Start::InBattle)
        : Battle(mode, start, Opponents::Bots) {}

    // The attack is set to 0 again before every step, because new bots may have come in during the
    // last one. A time that is not a whole number of frames is rounded up, and 0 runs nothing.
    void RunPeacefully(double seconds) {
        for (double passed = 0; passed < seconds; passed += FRAME) {
            for (const auto& bot : AllBots()) bot->SetAttack(0);
            RunFrames();
        }
    }
    // Fifteen seconds is the time within which the first test expects all nine bots. Returns the
    // battle, so that calls can be chained.
    RoomOfBots& Fill() {
        RunPeacefully(15);
        return *this;
    }
    // Reads the number that the room announces to everybody, not the units on the field. The two
    // can differ for a while, so tests check one or the other on purpose.
    int BotCounter() {
        return RoomProperties::Count(Client().CurrentRoom()->CustomProperties(), RoomProperties::BOT_COUNT);
    }
    // The unit is named both as the victim and as the one who hit it, so no other player stands
    // behind the kill. The damage is far above any armor used here.
    void Kill(VehicleController& unit) {
        Dispatcher::Send(EventId::ShellHit, EventInfo_IIIIV(unit.PlayerId(), 1000000, unit.PlayerId(), 4));
        RunFrames(2);
    }
    /// How many bots walk more than 2 m within ten seconds.
    int Walkers() {
        std::map<int, glm::vec3> starts;
        std::set<int> walkers;
        // Eleven samples span the ten seconds; the first one merely records where the bots stand.
        for (int second = 0; second <= 10; ++second) {
            // try_emplace stores a position only when a bot is first seen, so distances are
            // measured from there and not from the previous second. A bot that appears later gets
            // its own start, and one that walks out and back still counts if a single sample finds
            // it more than 2 m away.
            for (const auto& bot : AllBots())
                if (glm::distance(starts.try_emplace(bot->PlayerId(), bot->Position()).first->second, bot->Position()) >
                    2)
                    walkers.insert(bot->PlayerId());
            RunPeacefully(1);
        }
        return int(walkers.size());
    }
};

// Carries the mode, so that each TEST_P on it runs once as a deathmatch and once as a team battle.
class InBothModes : public TestWithParam<Mode> {};
INSTANTIATE_TEST_SUITE_P(BotDispatcher, InBothModes, Values(Mode::Deathmatch, Mode::Team));
}  // namespace

TEST_P(InBothModes, APlayerAloneIsOneOfTenWithinFifteenSeconds) {
    RoomOfBots battle(GetParam());
    battle.Run(.5);
    // The first three come almost at once; the other six may take the rest of the fifteen seconds.
    EXPECT_EQ(battle.BotCounter(), 3);
    battle.RunPeacefully(14);
    // Ten soldiers are the local player and nine bots.
    EXPECT_THAT(battle.Read(), Contains("soldiers: 10, kills: 0"));
    EXPECT_EQ(battle.BotCounter(), 9);
    // Five bots on team 1 leave four for team 0, where the player is the fifth. In a deathmatch no
    // bot has team 1.
    EXPECT_EQ(BotsOfTeam(1), GetParam() == Mode::Team ? 5 : 0);

    std::set<int> layers;
    std::set<std::string> names;
    // The loop expects ids without gaps, 900 to 908, in ascending order.
    int expectedId = 900;
    for (const auto& bot : AllBots()) {
        EXPECT_EQ(bot->PlayerId(), expectedId++);
        EXPECT_EQ(bot->Data().profileId, -bot->PlayerId());
        EXPECT_THAT(bot->Name(), MatchesRegex(fmt::format("tank_{}_[A-Za-z]+ .bot.", bot->PlayerId())));
        EXPECT_TRUE(engine::NavMesh::Sample(bot->Position(), .5f));
        layers.insert(bot->OwnLayer());
        names.insert(bot->PlayerName());
    }
    // Sets drop duplicates, so a size of nine means that no two bots share a layer, and likewise a
    // name.
    EXPECT_EQ(layers.size(), 9);
    EXPECT_EQ(names.size(), 9);
    EXPECT_THAT(battle.errors, IsEmpty());

    // Asks for a tenth bot while the nine hold all the layers. The request must end in one log
    // entry and leave the others alone.
    BotDispatcher::Instance->CreateBotForCurrentProject();
    battle.RunPeacefully(1);
    EXPECT_EQ(battle.Logged("Cannot get new bot layer (all layers are busy)"), 1);
    EXPECT_EQ(AllBots().size(), 9);
    // Frees one layer; the gap has to be closed within four seconds although a request was refused
    // before.
    BotDispatcher::Instance->RemoveBot(900);
    battle.RunPeacefully(4);
    EXPECT_EQ(AllBots().size(), 9) << "a refused bot holds up no later one";
}

TEST_P(InBothModes, AFriendTakesABotsPlaceAndABotTakesHisWhenHeLeaves) {
    RoomOfBots battle(GetParam());
    battle.Fill();
    // Gives 904 the lowest score, which decides who has to go in the deathmatch below.
    for (const auto& bot : AllBots()) bot->Statistics().score = bot->PlayerId() == 904 ? 1 : 50;

    Guest& ann = battle.AddGuest("Ann").Join(battle.Client().CurrentRoom()->Name());
    const bool isTeam = GetParam() == Mode::Team;
    // In a team battle Ann also has to announce herself to the master with her description. In a
    // deathmatch it is enough that she has joined the room.
    if (isTeam)
        battle.SendFrom(ann, EventId::FirstRequestToMaster, EventInfo_U({realtime::Custom{Battle::Describe(ann)}}));
    battle.RunPeacefully(5);
    // Eight bots, the local player and the place kept for Ann make ten.
    EXPECT_EQ(AllBots().size(), 8) << "her place stays free";
    if (isTeam) {
        // Team 1 had five bots and gives one up, so Ann can join it and the teams are five against
        // five.
        EXPECT_EQ(BotsOfTeam(1), 4);
    } else {
        // The bot with the lowest score is gone, and so is its key in the room, as seen from Ann's
        // client.
        EXPECT_FALSE(BattleController::FindVehicle(904));
        EXPECT_FALSE(ann.client.CurrentRoom()->CustomProperties().contains("btex904"));
    }

    // Her soldier fills the place that was kept, so no further bot has to leave.
    battle.Spawn(ann, Battle::Describe(ann, isTeam ? 1 : 0));
    battle.RunPeacefully(3);
    EXPECT_EQ(BattleController::allVehicles->size(), 10);
    EXPECT_EQ(battle.BotCounter(), 8);

    ann.Leave();
    battle.RunPeacefully(4);
    EXPECT_EQ(battle.BotCounter(), 9);
    EXPECT_THAT(battle.errors, IsEmpty());
}

TEST(BotDispatcher, RefillsThePlaceOfAPlayerWhoDropsOutBeforeHeSpawns) {
    RoomOfBots battle;
    Guest& ann = battle.Fill().AddGuest().Join(battle.Client().CurrentRoom()->Name());
    // Ann is in the room but has no soldier; one bot has already left for her.
    battle.RunPeacefully(1);
    ASSERT_EQ(AllBots().size(), 8);
    // No unit disappears when she goes, so the free place has to be noticed from the player
    // leaving the room.
    ann.Leave();
    battle.RunPeacefully(4);
    EXPECT_EQ(AllBots().size(), 9);
}

/// The entry of bots looks for a free place once a second.
TEST(BotDispatcher, LetsNobodyInWhileARemovedBotIsStillLeaving) {
    RoomOfBots battle;
    while (AllBots().size() < 9) battle.RunPeacefully(Battle::FRAME);
    // The loop above stops on the very frame in which the ninth bot appears, which fixes the phase
    // of the search. Removing a bot one frame short of three whole seconds later puts the next
    // search right behind the removal, while the bot is still on its way out.
    battle.RunPeacefully(3 - Battle::FRAME);
    BotDispatcher::Instance->RemoveBot(900);
    battle.RunPeacefully(4);
    EXPECT_EQ(AllBots().size(), 9);
    EXPECT_THAT(battle.errors, IsEmpty());
}

TEST(BotDispatcher, RemovesAsManyAsReservedPlacesNeedAndEvensTheTeams) {
    RoomOfBots battle(Mode::Team);
    // Of ten places the player takes one and three are reserved, which leaves six bots. The
    // property is written directly, so the event after it has to tell the game that something
    // changed.
    battle.Fill().Client().CurrentRoom()->SetCustomProperties({{RoomProperties::RESERVED_PLACES, 3}});
    Dispatcher::Send(EventId::RoomBusyListTrimmed);
    battle.RunPeacefully(4);
    // Before, there were four bots on team 0 and five on team 1, so one and two have to go.
    EXPECT_EQ(BotsOfTeam(0), 3);
    EXPECT_EQ(BotsOfTeam(1), 3);
    EXPECT_EQ(battle.BotCounter(), 6);

    // With the limit at six, the place that Ann leaves behind must not bring in a seventh bot.
    battle.Get<GameData>().bots.maxBotCount = 6;
    battle.AddPlayer("Ann", 0).Leave();
    battle.RunPeacefully(5);
    EXPECT_LE(BotsOfTeam(0), 3);
    EXPECT_EQ(AllBots().size(), 6);

    // Handing in the player's own unit must be refused with a log entry.
    BotDispatcher::Instance->RemoveBot(battle.Me(), false);
    EXPECT_EQ(battle.Logged("Trying to remove player as a bot! Cancelled."), 1);
}

TEST(BotDispatcher, ABotsTurretsGoWithHim) {
    constexpr int TURRET = 7;
    RoomOfBots battle;
    battle.Run(.5);
    VehicleController& bot = *AllBots().front();
    // The player gets the same kind of turret as the bot, to show that the removal picks by owner
    // and not by kind.
    for (VehicleController* owner : {&bot, &battle.Me()})
        BattleItem::Create(battle.Get<realtime::NetworkObjects>(), "Turret", *owner, TURRET, owner->Position());
    ASSERT_THAT(*BattleController::allTurrets, SizeIs(2));
    BotDispatcher::Instance->RemoveBot(bot.PlayerId());
    battle.Run(.2);
    ASSERT_THAT(*BattleController::allTurrets, SizeIs(1));
    EXPECT_EQ(BattleController::allTurrets->begin()->second->OwnerID(), battle.Me().PlayerId());
    EXPECT_THAT(battle.errors, IsEmpty());
}

TEST(BotDispatcher, ABotsTurretFightsOnWhenItsMasterHandsOverAndStays) {
    constexpr int BOT_ID = 900, TURRET = 7;
    Battle battle(Mode::Deathmatch, Battle::Start::InHangar);
    Guest& host = battle.AddHost();
    CreateBotOf(host, BOT_ID, {1, 1e9});
    battle.Enter();
    const glm::vec3 place = BattleController::FindVehicle(BOT_ID)->Position();
    // The data names the bot as the turret's owner, although the host creates the object.
    host.Instantiate("Marrowgate/Turret", place, {BOT_ID, TURRET});
    // Five metres away, so that the turret has somebody to shoot at.
    battle.Me().Owner().SetWorldPosition(place + glm::vec3(0, 0, 5));

    const int me = battle.Me().PlayerId(), view = BattleController::FindVehicle(BOT_ID)->NetworkView()->ViewId();
    // Hands over the view of the bot alone; none is handed over for the turret. The host gives up
    // the master role but stays in the room, and the turret must go on hitting the player all the
    // same.
    host.client.RaiseObjectEvent(realtime::event::HAND_OVER, realtime::HandOver{view, me}.ToValue());
    host.client.CurrentRoom()->SetMasterClient(*host.client.CurrentRoom()->GetPlayer(me));
    battle.Run(5);
    EXPECT_GT(BattleStatistics::Counted("TakenHitsTurret"), 0);
}

TEST(BotDispatcher, GoesOnAfterACreationHasFailed) {
    RoomOfBots battle(Mode::Deathmatch, Battle::Start::InHangar);
    // With every vehicle of the catalogue hidden, no soldier can be chosen for a bot. The flag
    // sits in the shared pool, so it has to be taken back.
    const auto hideAll = [](bool isHidden) {
        for (const auto& vehicle : ShopItemPool<VehicleInfo>::Known()) vehicle->isHidden = isHidden;
    };
    battle.Depart();
    hideAll(true);
    battle.Until("battle").Run(2);
    // At least three entries show that one failure does not end the attempts.
    EXPECT_GE(battle.Logged("no soldier for a bot"), 3);
    hideAll(false);
    EXPECT_EQ(battle.Fill().BotCounter(), 9);
}

TEST_P(InBothModes, AKilledBotReturnsByHimselfOnlyInADeathmatch) {
    RoomOfBots battle(GetParam());
    battle.Fill();
    VehicleController& bot = *AllBots().front();
    battle.Kill(bot);
    // Stops half a second before the respawn is due; the next run ends half a second after it.
    battle.RunPeacefully(battle.Get<GameData>().rules.respawnTime - .5);
    ASSERT_TRUE(bot.IsDead());
    battle.RunPeacefully(1);
    EXPECT_EQ(bot.Armor(), GetParam() == Mode::Team ? 0 : bot.MaxArmor());

    // In the team battle the bot is still dead at this point, so the answer shows that dead bots
    // do not count here.
    EXPECT_FALSE(BotDispatcher::Instance->PlayersIsDead());
    battle.Kill(battle.Me());
    EXPECT_TRUE(BotDispatcher::Instance->PlayersIsDead());
    battle.Me().MakeRespawn(true, true, false);
    EXPECT_FALSE(BotDispatcher::Instance->PlayersIsDead());
}

TEST(BotDispatcher, APlayerKeepsTheBotsOfAMasterWhoLeaves) {
    RoomOfBots battle(Mode::Deathmatch, Battle::Start::InHangar);
    Guest& host = battle.AddHost();
    CreateBotOf(host, 900, {1, 1e9});
    // Enters with an armor of 0 and is therefore dead from the start.
    CreateBotOf(host, 901, {2, 1e9}, 0);
    battle.Enter().Run(3);
    ASSERT_EQ(AllBots().size(), 2) << "only the master creates any";
    // The bot exists here as a unit, but it is run by the host's game.
    EXPECT_FALSE(BotDispatcher::IsPlayerBot(900));
    // Reports damage to a bot that this game does not run. The check of the errors at the end
    // covers this call too.
    BotDispatcher::Instance->BotTakesDamage(900, battle.Me().PlayerId());
    EXPECT_TRUE(AllBots()[1]->IsDead());

    host.Leave();
    battle.Fill();
    EXPECT_EQ(battle.BotCounter(), 9);
    // The bot that was dead under the old master has been brought back by the new one.
    EXPECT_TRUE(BattleController::FindVehicle(901)->IsAlive());
    // All nine walk, so the two bots taken over have a working brain just as the new ones do.
    EXPECT_EQ(battle.Walkers(), 9);
    EXPECT_THAT(battle.errors, IsEmpty());
}

TEST(BotDispatcher, TheMastersOwnPlaceStaysFreeUntilHisSoldierAppears) {
    RoomOfBots battle(Mode::Deathmatch, Battle::Start::InHangar);
    Guest& host = battle.AddHost();
    for (int botId = 900; botId < 909; ++botId) CreateBotOf(host, botId, {1, 1e9});
    // Holds back the answer, so that the player is in the room but gets no soldier during the ten
    // seconds below.
    battle.server.Script("/battle/start", backend::Fault::Delay(20));
    battle.Depart().RunUntil([&] { return battle.Client().InRoom(); });
    // The local player now becomes master of a room with nine bots and no soldier of his own. A
    // tenth bot would take the place he still needs.
    host.Leave();
    battle.RunPeacefully(10);
    EXPECT_FALSE(BattleController::MyVehicle());
    EXPECT_EQ(AllBots().size(), 9);
    EXPECT_THAT(battle.errors, IsEmpty());
}

TEST_P(InBothModes, APlayerWhoJoinsLateLearnsWhatABotHasScored) {
    RoomOfBots battle(GetParam(), Battle::Start::InHangar);
    Guest& host = battle.AddHost();
    CreateBotOf(host, 900, {1, 1e9});
    host.client.CurrentRoom()->SetCustomProperties({{"btsc900", 120.f}, {"btkl900", 3}, {"btdt900", 2}});
    battle.Depart();
    // The host is a scripted guest, so the test has to answer in the master's stead: it waits for
    // the request and then assigns team 1.
    if (GetParam() == Mode::Team) {
        battle.RunUntil([&] { return !Battle::GotBy(host, EventId::FirstRequestToMaster).empty(); });
        battle.SendFrom(host, EventId::TakeYourTeamId, EventInfo_I(1));
    }
    battle.Until("battle", 60);
    // A later change that carries nothing but the health must leave the score, kills and deaths as
    // they were.
    host.client.CurrentRoom()->SetCustomProperties({{"bthl900", 400}});
    battle.Run(1);

    const PlayerStat& row = BattleController::FindVehicle(900)->Statistics();
    EXPECT_EQ(std::tuple(row.score, row.kills, row.deaths), std::tuple(120, 3, 2));
}

TEST_P(InBothModes, TheBotsFollowTheMastersRoleThereAndBack) {
    RoomOfBots battle(GetParam());
    Guest& ann = battle.AddPlayer("Ann", 1);
    // Ann is the only other player, so she gets the role although her property speaks against it.
    ann.client.LocalPlayer().SetCustomProperties({{"isCanBeMaster", false}, {"ping", 20}});
    // Reports that the game has lost the focus, upon which it gives the master role away.
    battle.Fill().onFocus.Raise(false);
    battle.Run(1);
    ASSERT_TRUE(ann.client.IsMasterClient());
    for (const auto& bot : AllBots()) {
        EXPECT_EQ(bot->NetworkView()->OwnerActorNumber(), ann.ActorNumber());
        EXPECT_FALSE(BotDispatcher::IsPlayerBot(bot->PlayerId()));
    }
    // Ann's guest does not move the bots, so any walker would be driven by a brain still at work
    // in this game.
    EXPECT_EQ(battle.Walkers(), 0);

    const int me = battle.Me().PlayerId();
    for (const auto& bot : AllBots())
        ann.client.RaiseObjectEvent(realtime::event::HAND_OVER,
                                    realtime::HandOver{bot->NetworkView()->ViewId(), me}.ToValue());
    ann.client.CurrentRoom()->SetMasterClient(*ann.client.CurrentRoom()->GetPlayer(me));
    battle.RunPeacefully(2);
    // Two players leave room for eight bots, and each of them has to walk again.
    EXPECT_EQ(battle.Walkers(), 8);
    EXPECT_EQ(battle.BotCounter(), 8);

    // Listens before the weapons are unlocked, so that the first hit is not missed.
    const auto& hits = battle.Listen(EventId::TankTakesDamage);
    for (const auto& bot : AllBots()) bot->SetAttack(50);
    battle.RunUntil([&] { return !hits.empty(); });
    EXPECT_THAT(battle.errors, IsEmpty());
}

TEST(BotDispatcher, AnotherMastersBotRunsHereAsItDoesThere) {
    RoomOfBots battle(Mode::Deathmatch, Battle::Start::InHangar);
    Guest& host = battle.AddHost();
    CreateBotOf(host, 900, {1, 1e9});
    battle.Enter().Run(1);
    const auto& bot = dynamic_cast<const SoldierController&>(*BattleController::FindVehicle(900));
    const glm::vec3 sight = bot.Position() + glm::vec3(0, 1.3f, 50);
    // Running comes first, so that the second pass proves the flag is cleared again and was not
    // merely never set.
    for (const float forwards : {1.f, 0.f}) {
        // The position sent is the same in both passes, so isRun has to follow the movement
        // vector, (0, 1) and then (0, 0), and not any distance covered.
        host.Stream(bot.NetworkView()->ViewId(),
                    {bot.Position(), glm::quat(1, 0, 0, 0), glm::vec2(0, forwards), glm::vec2(0), sight, sight});
        battle.Run(.5);
        EXPECT_EQ(bot.Animator().Engine().GetBool("isRun"), forwards > 0);
    }
}

TEST(BotDispatcher, ABotWithUnusableCreationDataGetsNoBrain) {
    RoomOfBots battle(Mode::Deathmatch, Battle::Start::InHangar);
    Guest& host = battle.AddHost();
    // Each entry spoils the pair of kind and time in its own way: nothing at all, no time, a kind
    // of 7, a kind given as text, and a time that is not a number.
    const std::vector<realtime::Array> faulty{{}, {1}, {7, 1e9}, {"Fighter", 1e9}, {1, double(NAN)}};
    int botId = 900;
    for (const realtime::Array& data : faulty) CreateBotOf(host, botId++, data);
    battle.Enter().Run(1);
    EXPECT_EQ(battle.Logged("gets no brain"), faulty.size());

    host.Leave();
    battle.Fill();
    // Even when the player has become master and filled the room, these five are not run by his
    // game.
    for (botId = 900; botId < 905; ++botId) EXPECT_FALSE(BotDispatcher::IsPlayerBot(botId));
    EXPECT_THAT(battle.errors, Each(HasSubstr("gets no brain")));
}

TEST(TeamEpicenters, AreThoseOfTheSpawnPointsUntilOthersJoin) {
    Battle battle(Mode::Team);
    // With nobody else in the room the spawn points decide: friends below z = -30, enemies above
    // 30.
    EXPECT_LT(TeamEpicenters::FindTeamsEpicenters().friendsEpicenter.z, -30);
    EXPECT_GT(TeamEpicenters::FindTeamsEpicenters().enemiesEpicenter.z, 30);
    battle.AddPlayer("Ann", 1, {40, 5, 0});
    battle.AddPlayer("Bob", 1, {50, 5, 10});
    battle.Run(.5);
    // The mean of (40, 5, 0) and (50, 5, 10) is (45, 5, 5); the height is dropped, which gives
    // (45, 0, 5).
    EXPECT_LT(glm::distance(TeamEpicenters::FindTeamsEpicenters().enemiesEpicenter, {45, 0, 5}), .01f);
}
