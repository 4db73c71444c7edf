#include <gmock/gmock.h>
#include <malloc.h>

#include "backend/rooms/RoomServer.h"
#include "engine/interface/TextMesh.h"
#include "game/features/battle/connection/BattleConnectManager.h"
#include "game/features/battle/core/BattleClock.h"
#include "game/features/battle/core/MoveStatistic.h"
#include "game/features/battle/core/ScoreCounter.h"
#include "game/features/battle/core/StaticContainer.h"
#include "game/features/battle/hud/StatTable.h"
#include "game/features/battle/hud/TopPanelValues.h"
#include "game/features/matchmaking/RoomProperties.h"
#include "game/features/report/PlayerStat.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/messagebox/MessageBox.h"
#include "realtime/objects/NetworkObjects.h"
#include "support/Battle.h"

using namespace testing;
using Mode = Battle::Mode;
using Start = Battle::Start;
using Novaru::MessageBox::MessageBox;

namespace {

GameRules& RulesOf(Game& game) { return game.Get<GameData>().rules; }

void Publish(Battle& battle, Guest& guest, const realtime::Table& properties) {
    guest.client.LocalPlayer().SetCustomProperties(properties);
    battle.Run(0.2);
}

TEST(BattleController, TheTimeRunsOutAndTheEndLeadsToTheResults) {
    Battle battle(Mode::Deathmatch, Start::InHangar);
    RulesOf(battle).battleDuration = 20;
    Guest& guest = battle.Enter().AddPlayer();
    battle.server.Rooms().JumpClock(1000);
    battle.Client().FetchServerTimestamp();
    battle.Run(15);
    EXPECT_THAT(BattleController::TimeRemaining(), testing::AllOf(Ge(3), Le(5)));

    battle.RunUntil([] { return StatTable::State() == StatTable::TableState::BattleEnd; }, 9);
    EXPECT_THAT(Battle::GotBy(guest, EventId::TankOutOfTime), ElementsAre("EventInfo_I: int1 = 1"));
    EXPECT_THAT(Battle::GotBy(guest, EventId::NormalDisconnectNotice), SizeIs(1));
    EXPECT_TRUE(BattleController::BattleAccomplished() && *BattleStanding::IsEnoughPlayers);
    battle.Take("--click btnEnd --until results");
    EXPECT_THAT(battle.errors, IsEmpty());
}

TEST(BattleController, ProlongingIsOfferedOnceAndDoublesItsPrice) {
    Battle battle(Mode::Deathmatch, Start::InHangar);
    RulesOf(battle).battleDuration = 22;
    RulesOf(battle).prolongTimeAddition = 10;
    battle.Get<ProfileInfo>().doubleExpVehicles.clear();
    battle.Depart();
    const auto offer = []() -> std::optional<int> {
        if (!TopPanelValues::Instance->CriticalTime()) return std::nullopt;
        return std::stoi(TopPanelValues::Instance->Owner().Below<ui::TextMesh>("lblProlongGamePrice").Text());
    };
    BattleClock& clock = BattleController::Instance->Clock();
    battle.Until("battle").Run(1);
    EXPECT_EQ(offer(), std::nullopt);
    battle.Run(2);
    EXPECT_EQ(offer(), 4);

    clock.ProlongGameForMoney();
    EXPECT_NEAR(clock.TimeInBattlePhoton(), -7, 0.2);
    battle.Run(10);
    EXPECT_EQ(offer(), 8);
    clock.ProlongGameForFree(100);
    EXPECT_EQ(clock.TimeInBattlePhoton(), 0);
    battle.Run(19.5);
    EXPECT_EQ(offer(), std::nullopt);
}

TEST(BattleController, TheExitCountdownCanBeCalledOff) {
    Battle battle;
    battle.Take("--click btnBattleSettings --click btnExitToHangar --click btnStay --wait 15 --hold Escape 0.1");
    EXPECT_TRUE(BattleController::PlayerInBattle());
    EXPECT_EQ(StatTable::State(), StatTable::TableState::Quit);
    battle.Take("--hold Escape 0.1");
    EXPECT_FALSE(StatTable::OnScreen());
}

TEST(EnduranceInBattle, TwentyInARowLeaveNothingBehind) {
    constexpr double SLACK_BYTES = 128 * 1024;
    Battle battle(Mode::Team, Start::InHangar);
    RulesOf(battle).respawnTime = 0;
    int days = 0;
    const auto playOne = [&] {
        battle.server.SetDaysAhead(++days);  // fills the tank
        battle.Enter().Take("--wait 1 --click btnBattleSettings --click btnExitToHangar --until results");
        battle.Take("--click btnOkMain --wait 2");
        battle.log = std::vector<std::string>();
        battle.server.ForgetReceived();
        return std::tuple(engine::Object::LivingCount(), Dispatcher::SubscriptionCount(), double(mallinfo2().uordblks));
    };
    const auto play = [&](int count) {
        while (--count > 0) playOne();
        return playOne();
    };
    // The first battles still fill the caches of the database, the fonts and the allocator, with some 200 KB.
    const auto [objects, subscriptions, bytes] = play(8);
    EXPECT_THAT(play(12), FieldsAre(Le(objects), subscriptions, Le(bytes + SLACK_BYTES)));
}

TEST(BattleUnits, TheyJoinAndLeaveAndABadDescriptionIsKeptOut) {
    Battle battle;
    Guest& guest = battle.AddPlayer();
    const int id = guest.ActorNumber();
    TankData forged = Battle::Describe(guest);
    forged.playerId = 1;
    forged.profileId = battle.Me().Data().profileId;
    guest.Destroy(battle.Spawn(guest, forged));
    Guest& stranger = battle.AddGuest().Join(battle.Client().CurrentRoom()->Name());
    stranger.Instantiate(Battle::SOLDIER, {}, {5});
    battle.Spawn(stranger, Battle::Describe(stranger, 7));
    battle.Run(0.5);
    EXPECT_EQ(BattleController::allVehicles->size(), 2);
    EXPECT_TRUE(battle.Client().InRoom() && Battle::UnitOf(guest).IsAvailable());

    const auto& left = battle.Listen(EventId::TankLeftTheGame);
    guest.Leave();
    battle.Run(0.2);
    EXPECT_THAT(left, SizeIs(1));
    EXPECT_FALSE(BattleController::GameStat()->contains(id));
}

TEST(BattleUnits, OneThatCannotBeMadeWholeIsRemoved) {
    Battle battle;
    Guest& ann = battle.AddGuest("Ann").Join(battle.Client().CurrentRoom()->Name());
    ann.Instantiate("Marrowgate/BattleVehicles/PlayerSoldier", FIELD, {realtime::Custom{Battle::Describe(ann)}});
    battle.Run(1);
    EXPECT_FALSE(BattleController::FindVehicle(ann.ActorNumber()));
    EXPECT_EQ(BattleController::GameStat()->size(), 1u);
    battle.Spawn(ann, Battle::Describe(ann), FIELD);
    battle.Run(1);
    EXPECT_TRUE(BattleController::FindVehicle(ann.ActorNumber()));
}

TEST(BattleUnits, TheSameAccountOnAnotherDeviceEndsThisBattle) {
    Battle battle;
    Guest& guest = battle.AddGuest("Double").Join(battle.Client().CurrentRoom()->Name());
    battle.Get<ProfileInfo>().profileId = int(guest.playerId);
    battle.Spawn(guest, Battle::Describe(guest));
    battle.RunUntil(MessageBox::IsShown, 10);
    EXPECT_EQ(battle.server.Received("/player/log").back().Field("action"), "playerWithSameIdAlreadyConnected");
    battle.Take("--click okButton --until hangar");
}

TEST(BattleUnits, FriendsAreTeamMatesOrInADeathmatchClanmates) {
    for (const Mode mode : {Mode::Deathmatch, Mode::Team}) {
        Battle battle(mode);
        EXPECT_EQ(*BattleStanding::IsTeamBattle, mode == Mode::Team);
        auto &mate = Battle::UnitOf(battle.AddPlayer("Ann", 0)), &clanmate = Battle::UnitOf(battle.AddPlayer("Bob", 1));
        Battle::DataOf(battle.Me()).clanName = Battle::DataOf(clanmate).clanName = "Owls";
        EXPECT_EQ(StaticContainer::AreFriends(1, mate.PlayerId()), mode == Mode::Team);
        EXPECT_EQ(StaticContainer::AreFriends(1, clanmate.PlayerId()), mode == Mode::Deathmatch);
        EXPECT_EQ(StaticContainer::IsFriendOfItemOwner(&mate, &battle.Me()), mode == Mode::Team);
        EXPECT_TRUE(StaticContainer::AreClanmates(&battle.Me(), &clanmate));
        EXPECT_FALSE(StaticContainer::AreFriends(1, 1));
    }
}

TEST(BattleProperties, TheyReachTheirUnitAndWrongOnesAreSkipped) {
    Battle battle(Mode::Team);
    Guest& guest = battle.AddPlayer("Ann", 1);
    const VehicleController& unit = Battle::UnitOf(guest);
    const float speed = unit.Speed();
    Publish(battle, guest,
            {{"at", "many"}, {"sp", NAN}, {"hl", 5}, {"sc", 12.5f}, {"kl", 2}, {"ex", false}, {"rg", 9}});
    EXPECT_EQ(std::tuple(unit.Armor(), unit.Speed(), unit.Statistics().score, unit.Statistics().kills),
              std::tuple(5, speed, 12, 2));
    EXPECT_TRUE(unit.IsAvailable() && unit.Data().regeneration == 0);
    EXPECT_EQ(*ScoreCounter::EnemyTeamScore, 12);

    TankData bot = Battle::Describe(guest);
    bot.playerId = 901;
    battle.Get<realtime::NetworkObjects>().InstantiateRoomObject(Battle::SOLDIER, {}, {1, 0, 0, 0},
                                                                 {realtime::Custom{bot}});
    battle.Client().CurrentRoom()->SetCustomProperties({{"btsc", 1}, {"btkl901", "x"}, {"btsc901", 7}, {"btkl1", 50}});
    battle.Run(0.2);
    EXPECT_EQ(BattleController::FindVehicle(901)->Statistics().score, 7);
    EXPECT_EQ(battle.Me().Statistics().kills, 0);
    EXPECT_EQ(battle.Logged("Incorrect bot playedId"), 1);
}

TEST(BattleEvents, PeersSendOnlyWhatIsTheirsToSend) {
    Battle battle;
    Guest& guest = battle.AddPlayer();
    const struct {
        EventId id;
        int value;
        std::size_t dispatched;
    } cases[] = {{EventId::BattleEnd, 0, 0},     {EventId::GoldAcquired, 99, 0}, {EventId::TakeYourTeamId, 1, 0},
                 {EventId::PlayerKickout, 1, 0}, {EventId::PlayerKickout, 2, 1}, {EventId::TankOutOfTime, 1, 0},
                 {EventId::TeamWin, 0, 0}};
    for (const auto& [id, value, dispatched] : cases) {
        const auto& heard = battle.Listen(id);
        battle.SendFrom(guest, id, EventInfo_I(value));
        EXPECT_THAT(heard, SizeIs(dispatched)) << engine::NameOf(id);
    }
    battle.SendFrom(guest, EventId::MasterDisconnectAnswer, EventInfo_SimpleEvent());
    EXPECT_TRUE(Disconnect::BattleConnectManager::Instance->InBattle());
}

TEST(BattleConnection, ACutEndsInAMessageAndTheWayBack) {
    Battle battle;
    battle.server.Rooms().FaultsOf(battle.Client().LocalPlayer().UserId()).isCut = true;
    battle.RunUntil(MessageBox::IsShown, 5);
    EXPECT_FALSE(BattleController::PlayerInBattle());
    battle.Take("--click okButton --until hangar");
    EXPECT_FALSE(battle.Get<GameData>().InBattle());
}

TEST(BattleConnection, WhomAMasterThrowsOutIsSentToAnotherRoom) {
    Battle battle(Battle::Mode::Deathmatch, Battle::Start::InHangar);
    const auto roomOf = [&] { return battle.Client().CurrentRoom()->Name(); };
    for (const std::string name : {"First", "Second"}) {
        Guest& host = battle.AddHost(name);
        battle.Enter().Run(0.5);
        ASSERT_EQ(roomOf(), name);
        if (name == "First") host.Destroy(battle.Me().NetworkView()->ViewId());
        else host.client.CloseConnection(*host.client.CurrentRoom()->GetPlayer(battle.Me().PlayerId()));
        battle.Run(1);
        EXPECT_THAT(battle.Read(), Contains("text: The connection to the other players was lost."));
        battle.Take("--click okButton --until hangar");
    }
    battle.Run(600);
    battle.Enter();
    EXPECT_NE(roomOf(), "First");
    EXPECT_NE(roomOf(), "Second");
}

TEST(BattleConnection, ARoomThatIsGoneLeadsBackWithAMessage) {
    Battle battle;
    battle.Client().onJoinRoomFailed.Raise(32758, "Game does not exist");
    battle.RunUntil(MessageBox::IsShown, 5);
    battle.Take("--click okButton --until hangar");
    EXPECT_FALSE(battle.Get<GameData>().InBattle());
}

TEST(BattleConnection, OnlyALongPauseEndsTheBattle) {
    Battle battle;
    battle.Client().settings.keepAliveInBackground = 5;
    for (const double seconds : {4.0, 6.0}) {
        battle.SetPaused(true);
        battle.Run(seconds);
        battle.SetPaused(false);
        battle.Run(1);
        EXPECT_EQ(BattleController::IsBattleFinished(), seconds > 5);
    }
    battle.RunUntil([] { return StatTable::State() == StatTable::TableState::BattleEnd; }, 5);
    EXPECT_THAT(battle.Read(), Contains("text: The game was minimized for too long"));
}

TEST(BattleConnection, AHighPingRaisesTheAlarmAndThenDisconnects) {
    Battle battle;
    const auto& alarms = battle.Listen(EventId::HighPingAlarm);
    battle.server.Rooms().FaultsOf(battle.Client().LocalPlayer().UserId()).delay = 0.6;
    battle.RunUntil([&] { return !alarms.empty(); }, 10);
    battle.Run(2.5);
    EXPECT_TRUE(battle.Client().InRoom());
    battle.RunUntil(MessageBox::IsShown, 3);
    EXPECT_EQ(battle.Logged("Disconnect due to high ping!"), 1);
}

TEST(BattleConnection, AnInterruptedLineRaisesTheAlarmAndIsNoHighPing) {
    Battle battle;
    const auto& alarms = battle.Listen(EventId::HighPingAlarm);
    const auto isAlarmOn = [&] { return !alarms.empty() && alarms.back().contains("true"); };
    backend::ConnectionFaults& faults = battle.server.Rooms().FaultsOf(battle.Client().LocalPlayer().UserId());
    battle.Run(3);
    for (const double seconds : {1.5, 4.5, 20.}) {
        if (seconds == 20) {  // as on the way into a tunnel
            faults.delay = 0.6;
            battle.RunUntil(isAlarmOn, 10);
        }
        faults.isSilent = true;
        battle.Run(seconds);
        EXPECT_EQ(isAlarmOn(), seconds > 3);
        faults = {};
        battle.Run(3);
        EXPECT_FALSE(isAlarmOn());
    }
    EXPECT_TRUE(battle.Client().InRoom());
}

TEST(BattleConnection, ASlowMasterHandsOverToTheBestConnection) {
    Battle battle(Mode::Deathmatch, Start::InHangar);
    battle.Get<GameData>().masterHandOver = {.intervalAp = 0, .intervalCp = 0, .timeMp = 1};
    battle.Enter();
    Guest &web = battle.AddPlayer(), &slow = battle.AddPlayer(), &fast = battle.AddPlayer();
    Publish(battle, web, {{"isCanBeMaster", false}, {"ping", 5}, {"isWebGl", true}});
    Publish(battle, slow, {{"isCanBeMaster", false}, {"ping", 90}});
    Publish(battle, fast, {{"isCanBeMaster", false}, {"ping", 40}});
    battle.Run(3);
    EXPECT_TRUE(battle.Client().IsMasterClient());
    RulesOf(battle).maxMasterPing = 150;
    battle.server.Rooms().FaultsOf(battle.Client().LocalPlayer().UserId()).delay = 0.25;
    battle.RunUntil([&] { return fast.client.IsMasterClient(); }, 10);
}

TEST(BattleConnection, ByTheServersOptionsAMasterOnASlowLineHandsOverWithinSeconds) {
    Battle battle;
    Guest& guest = battle.AddPlayer();
    Publish(battle, guest, {{"isCanBeMaster", false}, {"averagePing", 40}});
    battle.Run(12);
    ASSERT_TRUE(battle.Client().IsMasterClient());
    battle.server.Rooms().FaultsOf(battle.Client().LocalPlayer().UserId()).delay = 0.35;
    battle.RunUntil([&] { return guest.client.IsMasterClient(); }, 10);
    EXPECT_FALSE(MessageBox::IsShown());
}

TEST(BattleConnection, AMasterHandsOverToABetterAverageOrWhenHePauses) {
    for (const bool isPaused : {false, true}) {
        Battle battle(Mode::Deathmatch, Start::InHangar);
        battle.Get<GameData>().masterHandOver = {.intervalAp = 3, .intervalCp = 1, .timeMp = 1};
        RulesOf(battle).deltaAp = 50;
        battle.Enter().server.Rooms().FaultsOf(battle.Client().LocalPlayer().UserId()).delay = 0.1;
        Guest& guest = battle.AddPlayer();
        Publish(battle, guest, {{"isCanBeMaster", false}, {"averagePing", 200}});
        battle.Run(10);
        ASSERT_TRUE(battle.Client().IsMasterClient());
        if (isPaused) battle.SetPaused(true);
        else Publish(battle, guest, {{"averagePing", 5}});
        if (isPaused) battle.RunFrames(8);  // the delay alone; no frame may follow on a phone
        else battle.RunUntil([&] { return guest.client.IsMasterClient(); }, 10);
        EXPECT_TRUE(guest.client.IsMasterClient());
        EXPECT_EQ(battle.Logged(isPaused ? "=Pause=" : "=Average Ping="), 1);
    }
}

TEST(BattleConnection, TheMasterDropsExpiredPlacesFromTheBusyList) {
    using namespace RoomProperties;
    Battle battle;
    const auto room = battle.Client().CurrentRoom();
    const auto now = float(battle.Client().Time());
    const std::vector<Disconnect::PlayerDisconnectInfo> held{{7, now + 1, 0}, {8, now + 6, 1}};
    room->SetCustomProperties({{BUSY_LIST, ToArray(held)}});
    battle.Run(4);
    EXPECT_THAT(BusyList(room->CustomProperties()), ElementsAre(held[1]));
    EXPECT_EQ(Count(room->CustomProperties(), RESERVED_PLACES), 1);
    battle.Run(5);
    EXPECT_FALSE(room->CustomProperties().contains(BUSY_LIST));
}

TEST(MoveStatistic, MarksAreTakenWhileTheUnitFightsAndGivenOnce) {
    Battle battle;
    auto& recorder = battle.Get<MoveStatistic>();
    battle.Me().Owner().SetWorldPosition({1.5, 0, -3.5});
    battle.Run(4.5);
    battle.Me().SetIsAvailable(false);
    battle.Run(4);
    EXPECT_THAT(recorder.TakeMarks(), MatchesRegex(R"(\[\[1\.[45][0-9]*,[-0-9.e]+,-3\.[45][0-9]*,[0-9.]+\]\])"));
    EXPECT_EQ(recorder.TakeMarks(), "[]");
}

}  // namespace
