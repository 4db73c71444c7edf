#include <gmock/gmock.h>

#include "backend/rooms/RoomServer.h"
#include "game/features/battle/maps/SpawnPoints.h"
#include "game/features/loading/NovaruSplashScreen.h"
#include "game/features/matchmaking/IBotRoster.h"
#include "game/features/matchmaking/MatchMaker.h"
#include "game/features/matchmaking/RoomProperties.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/BotRules.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/MainVehicle.h"
#include "game/ui/messagebox/MessageBox.h"
#include "realtime/objects/NetworkObjects.h"
#include "support/Battle.h"

using namespace testing;
using Mode = Battle::Mode;
using Start = Battle::Start;
using Novaru::MessageBox::MessageBox;

namespace {

/// The player sees a message, has no unit, and its answer leads to the hangar.
void ExpectMessageAndWayBack(Battle& battle) {
    battle.RunUntil(MessageBox::IsShown, 70);
    EXPECT_FALSE(NovaruSplashScreen::IsShowed());
    EXPECT_FALSE(BattleController::MyVehicle());
    battle.Take("--click okButton --until hangar");
    EXPECT_FALSE(battle.Get<GameData>().InBattle());
}

TEST(BattleEntry, AVeteranGoesInAndComesBackEarly) {
    Game game;
    game.preferences.SetInt("DidFirstBattlePlayed", 1);
    game.Veteran().Take(
        "--until menu --click btnToBattle --click scnb_Marrowgate_1 --click btnToBattle --until battle");
    const VehicleController& me = *BattleController::MyVehicle();
    EXPECT_EQ(me.Name(), "Vehicle_1");
    EXPECT_TRUE(me.IsAvailable() && me.Armor() > 0);
    EXPECT_NEAR(me.Owner().WorldPosition().y, 0.05, 0.01);
    const auto distanceTo = [&](const SpawnPoints::Point& point) {
        return glm::distance(me.Position(), point.transform->WorldPosition());
    };
    const SpawnPoints::Point& start =
        *std::ranges::min_element(SpawnPoints::Instance->PointsList().at(0), {}, distanceTo);
    EXPECT_LT(engine::Angle(me.Owner().Forward(), start.transform->Forward()), 0.5);
    EXPECT_TRUE(game.Get<realtime::Client>().CurrentRoom()->IsVisible());

    game.Take("--click btnBattleSettings --click btnExitToHangar --until results --click btnOkMain");
    EXPECT_FALSE(game.Get<realtime::Client>().IsConnected());
    EXPECT_THAT(game.errors, IsEmpty());
}

TEST(BattleEntry, ThePlayerJoinsAListedRoomAndBothSeeEachOther) {
    Battle battle(Mode::Deathmatch, Start::InHangar);
    Guest& host = battle.AddHost("Ann");
    battle.Spawn(host, Battle::Describe(host));
    battle.Enter().Run(0.2);
    EXPECT_EQ(battle.Client().CurrentRoom()->Name(), "Ann");
    EXPECT_EQ(Battle::UnitOf(host).Owner().Tag(), "Enemy");
    EXPECT_EQ(BattleController::GameStat()->size(), 2);
    EXPECT_THAT(Battle::GotBy(host, EventId::FirstRequestToMaster), IsEmpty());
    EXPECT_EQ(realtime::ValueOr(host.client.CurrentRoom()->GetPlayer(2)->CustomProperties(), "hl", 0),
              battle.Me().Armor());
}

TEST(BattleEntry, TheUnitIsAsTheGameServerHasCorrectedIt) {
    Battle battle(Mode::Deathmatch, Start::InHangar);
    const auto armorAfter = [&](const char* correction) {
        battle.server.Script("/battle/start", backend::Fault::Amend(correction).Times(1));
        const int armor = battle.Enter().Me().MaxArmor();
        battle.Take("--click btnBattleSettings --click btnExitToHangar --until results --click btnOkMain");
        return armor;
    };
    EXPECT_EQ(armorAfter(R"({"tank":{"parameters":{"Armor":1234,"Damage":50,"RoF":90,"Speed":6}}})"), 1234);
    EXPECT_GE(armorAfter(R"({"tank":{}})"), 1) << "a soldier without armor would be born dead";
}

TEST(BattleEntry, OfflineThePlayerHasARoomOfHisOwn) {
    Battle battle(Mode::Deathmatch, Start::InHangar);
    battle.Client().SetOfflineMode(true);
    EXPECT_TRUE(battle.Enter().Me().IsMain() && battle.Client().OfflineMode());
    battle.Take("--click btnBattleSettings --click btnExitToHangar --until hangar");
    EXPECT_FALSE(battle.Client().OfflineMode());
}

TEST(BattleEntry, IfTheMasterVanishesBeforeHisAnswerTheNextIsAsked) {
    for (const bool isPlayerNext : {false, true}) {
        Battle battle(Mode::Team, Start::InHangar);
        Guest& host = battle.AddHost();
        Guest* next = isPlayerNext ? nullptr : &battle.AddGuest().Join("Host");
        battle.Depart().RunUntil([&] { return !Battle::GotBy(host, EventId::FirstRequestToMaster).empty(); });
        host.Faults().isCut = true;
        if (next) {
            battle.RunUntil([&] { return !Battle::GotBy(*next, EventId::FirstRequestToMaster).empty(); });
            battle.SendFrom(*next, EventId::TakeYourTeamId, EventInfo_I(1));
        }
        battle.Until("battle", 5);
        EXPECT_EQ(battle.Client().IsMasterClient(), isPlayerNext);
    }
}

TEST(BattleEntry, TheTeamComesFromTheMasterAlone) {
    Battle battle(Mode::Team, Start::InHangar);
    Guest& host = battle.AddHost();
    Guest& other = battle.AddGuest().Join("Host");
    battle.Spawn(other, Battle::Describe(other, 1));
    battle.Depart().RunUntil([&] { return !Battle::GotBy(host, EventId::FirstRequestToMaster).empty(); });
    battle.SendFrom(other, EventId::TakeYourTeamId, EventInfo_I(0));
    battle.SendFrom(host, EventId::TakeYourTeamId, EventInfo_I(1));
    battle.Until("battle", 5);
    EXPECT_EQ(battle.Me().TeamId(), 1);
    EXPECT_GT(battle.Me().Owner().WorldPosition().z, 40);
    EXPECT_EQ(Battle::UnitOf(other).Owner().Tag(), "Friend");
}

TEST(BattleEntry, AsMasterThePlayerBalancesTheTeamsUntilTheyAreFull) {
    Battle battle(Mode::Team);
    battle.Get<GameData>().rules.maxPlayers = 2;
    const auto ask = [&](Guest& guest) {
        battle.SendFrom(guest, EventId::FirstRequestToMaster, EventInfo_U({realtime::Custom{Battle::Describe(guest)}}));
        return Battle::GotBy(guest, EventId::TakeYourTeamId);
    };
    const auto room = battle.Client().CurrentRoom();
    Guest& second = battle.AddGuest().Join(room->Name());
    EXPECT_THAT(ask(second), ElementsAre("EventInfo_I: int1 = 1"));
    battle.Spawn(second, Battle::Describe(second, 1));
    EXPECT_THAT(ask(battle.AddGuest().Join(room->Name())), ElementsAre("EventInfo_I: int1 = -1"));
    EXPECT_THAT(RoomProperties::Teams(room->CustomProperties()), Each(Matchmaking::RoomCountryInfo{"**", 1}));
}

TEST(BattleEntry, PlayersWhoAskBeforeTheOthersHaveSpawnedAreSpreadOverBothTeams) {
    Battle battle(Mode::Team);
    battle.Get<GameData>().rules.maxPlayers = 4;
    const std::string room = battle.Client().CurrentRoom()->Name();
    const auto ask = [&](Guest& guest) {
        battle.SendFrom(guest, EventId::FirstRequestToMaster, EventInfo_U({realtime::Custom{Battle::Describe(guest)}}));
        return Battle::GotBy(guest, EventId::TakeYourTeamId).back();
    };
    const std::array guests = {&battle.AddGuest().Join(room), &battle.AddGuest().Join(room),
                               &battle.AddGuest().Join(room)};
    EXPECT_THAT((std::array{ask(*guests[0]), ask(*guests[1]), ask(*guests[2])}),
                ElementsAre("EventInfo_I: int1 = 1", "EventInfo_I: int1 = 0", "EventInfo_I: int1 = 1"));

    Guest& late = battle.AddGuest().Join(room);
    EXPECT_EQ(ask(late), "EventInfo_I: int1 = -1");
    guests[1]->Leave();
    battle.Run(0.2);
    EXPECT_EQ(ask(late), "EventInfo_I: int1 = 0");
}

TEST(BattleEntry, BotsMakeRoomOnlyForPlayersWhoNeedAPlace) {
    struct Roster : engine::Service, IBotRoster {
        void KickBot(int botId) override { removed.push_back(botId); }
        std::vector<int> removed;
    };
    Battle battle(Mode::Team);
    auto& roster = battle.services.Create<Roster>();
    IBotRoster::Current = &roster;
    battle.Get<GameData>().rules.maxPlayers = 4;
    battle.Get<GameData>().bots.minBotCount = 1;
    Guest& playing = battle.AddPlayer("Ann", 0);
    for (const int botId : {901, 902}) {
        TankData bot = Battle::Describe(playing, 1);
        bot.playerId = botId;
        battle.Get<realtime::NetworkObjects>().InstantiateRoomObject(Battle::SOLDIER, {}, {1, 0, 0, 0},
                                                                     {realtime::Custom{bot}});
    }
    const auto room = battle.Client().CurrentRoom();
    const auto ask = [&](Guest& guest, int botCount) {
        room->SetCustomProperties({{RoomProperties::BOT_COUNT, botCount}});
        const realtime::Custom unit{Battle::Describe(guest)};
        battle.SendFrom(guest, EventId::FirstRequestToMaster,
                        EventInfo_U({unit, guest.ActorNumber(), playing.ActorNumber(), 77}));
        return Battle::GotBy(guest, EventId::TakeYourTeamId);
    };
    EXPECT_THAT(ask(playing, 2), IsEmpty());
    Guest& newcomer = battle.AddGuest().Join(room->Name());
    ask(newcomer, 1);
    EXPECT_THAT(ask(newcomer, 2), ElementsAre("EventInfo_I: int1 = -1", "EventInfo_I: int1 = 1"));
    EXPECT_THAT(roster.removed, ElementsAre(901));
}

TEST(BattleEntry, AMasterWithoutAPlaceCostsThePlayerOnlyAWait) {
    Battle battle(Mode::Team, Start::InHangar);
    Guest& host = battle.AddHost("Full");
    battle.Depart().RunUntil([&] { return !Battle::GotBy(host, EventId::FirstRequestToMaster).empty(); });
    battle.SendFrom(host, EventId::TakeYourTeamId, EventInfo_I(-1));
    battle.RunUntil([] { return bool(BattleController::MyVehicle()); });
    EXPECT_NE(battle.Client().CurrentRoom()->Name(), "Full");
    EXPECT_FALSE(MessageBox::IsShown());
}

TEST(BattleEntry, MastersWhoNeverAnswerCostThePlayerOnlyAWait) {
    for (const Mode mode : {Mode::Deathmatch, Mode::Team}) {
        Battle battle(mode, Start::InHangar, Battle::Opponents::Bots);
        for (const char* trap : {"Silent", "Silent too"}) battle.AddHost(trap);
        battle.Enter();
        EXPECT_FALSE(battle.Client().CurrentRoom()->Name().starts_with("Silent"));
        EXPECT_TRUE(battle.Client().IsMasterClient());
        EXPECT_FALSE(MessageBox::IsShown());
    }
}

TEST(BattleEntry, ASilentMasterDoesNotKeepThePlayerFromHisFriendsLaterOn) {
    Battle battle(Mode::Deathmatch, Start::InHangar, Battle::Opponents::Bots);
    battle.AddHost("Silent");
    battle.Depart().RunUntil([&] { return battle.Client().InRoom(); });
    battle.RunUntil([&] { return !battle.Client().IsConnected(); });
    battle.server.Rooms().Script("/session", backend::Fault::Status(500).Times(3));
    ExpectMessageAndWayBack(battle);
    battle.Run(300);
    Guest& friendly = battle.AddHost("Ours");
    battle.Spawn(friendly, Battle::Describe(friendly));
    battle.Enter();
    EXPECT_EQ(battle.Client().CurrentRoom()->Name(), "Ours");
}

TEST(BattleEntry, OfTwoFriendsWhoComeTogetherTheSecondWaitsForTheFirst) {
    Battle battle(Mode::Deathmatch, Start::InHangar, Battle::Opponents::Bots);
    Guest& first = battle.AddHost("Ours");
    first.client.LocalPlayer().SetCustomProperties({{"ex", true}});
    battle.Depart().RunUntil([&] { return battle.Client().InRoom(); });
    battle.Run(4);
    battle.Spawn(first, Battle::Describe(first));
    battle.RunUntil([] { return bool(BattleController::MyVehicle()); });
    EXPECT_EQ(battle.Client().CurrentRoom()->Name(), "Ours");
}

TEST(BattleEntry, AListedRoomThatIsFullAfterAllLeadsToAnother) {
    for (const bool hasOther : {true, false}) {
        Battle battle(Mode::Deathmatch, Start::InHangar);
        int& places = battle.Get<GameData>().rules.maxPlayers;
        const int usual = std::exchange(places, 1);
        battle.AddHost("A");
        battle.AddHost("B");
        places = usual;
        if (hasOther) battle.AddHost("C");
        int refusals = 0;
        battle.Client().onJoinRoomFailed.Add(engine::On(&battle.Client(), [&] { ++refusals; }));
        battle.Enter();
        EXPECT_EQ(refusals, 2);
        const std::string room = battle.Client().CurrentRoom()->Name();
        EXPECT_TRUE(hasOther ? room == "C" : room != "A" && room != "B") << room;
        EXPECT_FALSE(MessageBox::IsShown());
        EXPECT_THAT(battle.errors, IsEmpty());
    }
}

TEST(BattleEntry, TwoWhoSetOutTogetherMeetAndIfTheFirstGivesUpTheSecondShowsTheRoom) {
    Battle battle(Mode::Deathmatch, Start::InHangar);
    auto& matchMaker = battle.Get<Matchmaking::MatchMaker>();
    const int group = matchMaker.GetMatchmakingGroup(MainVehicle::Chosen->vehicleGroup);
    Guest& first = battle.AddGuest().Connect();
    battle.Depart();
    first.Create("", matchMaker.GetDefaultRoomOptions(MapId::scnb_Marrowgate_1, group));
    first.client.CurrentRoom()->SetCustomProperties({{RoomProperties::TIME_CREATED, first.client.Time()}});
    battle.Until("battle", 5);
    const auto room = battle.Client().CurrentRoom();
    EXPECT_EQ(room->Name(), first.client.CurrentRoom()->Name());
    EXPECT_FALSE(room->IsVisible());
    first.Leave();
    battle.Run(0.2);
    EXPECT_TRUE(room->IsVisible());
}

TEST(BattleEntry, ARoomThatClosesWhileItIsChosenLeadsToAnother) {
    Battle battle(Mode::Deathmatch, Start::InHangar);
    Guest& host = battle.AddHost("A");
    const auto close = [&] {
        if (!host.client.InRoom() || !host.client.CurrentRoom()->IsOpen()) return;
        host.client.CurrentRoom()->SetIsOpen(false);
        host.client.SendAllOutgoingCommands();
    };
    battle.Client().onJoinedLobby.Add(engine::On(&battle.Client(), close));
    std::vector<int> refusals;
    battle.Client().onJoinRoomFailed.Add(
        engine::On(&battle.Client(), [&](int code, const std::string&) { refusals.push_back(code); }));
    battle.Enter();
    EXPECT_THAT(refusals, ElementsAre(realtime::result::ROOM_CLOSED));
    EXPECT_NE(battle.Client().CurrentRoom()->Name(), "A");
    EXPECT_FALSE(MessageBox::IsShown());
}

TEST(BattleEntry, ARefusingServerEndsInAMessage) {
    for (const char* path : {"/battle/start", "/session", "/socket"}) {
        SCOPED_TRACE(path);
        Battle battle(Mode::Deathmatch, Start::InHangar);
        if (path == std::string("/battle/start")) battle.server.Script(path, backend::Fault::Status(500));
        else battle.server.Rooms().Script(path, backend::Fault::Status(500));
        ExpectMessageAndWayBack(battle.Depart());
    }
}

TEST(BattleEntry, BehindTheMessageThatThereIsNoConnectionNothingIsJoinedOrPaidFor) {
    for (const bool isInRoom : {false, true}) {
        Battle battle(Mode::Deathmatch, Start::InHangar);
        battle.server.Rooms().Script("/session", backend::Fault::Delay(isInRoom ? 28 : 40).Times(isInRoom ? 1 : 2));
        battle.server.Script("/battle/start", backend::Fault::Delay(isInRoom ? 40 : 0).Times(4));
        const auto fuel = battle.Get<ProfileInfo>().Fuel();
        battle.Depart().RunUntil(MessageBox::IsShown, 65);
        EXPECT_FALSE(battle.Client().IsConnected());
        const int starts = battle.server.Count("/battle/start");
        battle.Run(30);
        EXPECT_EQ(battle.server.Count("/battle/start"), starts);
        ExpectMessageAndWayBack(battle);
        EXPECT_GE(battle.Get<ProfileInfo>().Fuel(), fuel);
    }
}

TEST(BattleEntry, AConnectionCutOnTheWayInEndsInAMessage) {
    Battle battle(Mode::Team, Start::InHangar);
    battle.AddHost();
    battle.Depart().RunUntil([&] { return battle.Client().InRoom(); });
    battle.server.Rooms().FaultsOf(battle.Client().LocalPlayer().UserId()).isCut = true;
    ExpectMessageAndWayBack(battle);
}

TEST(BattleEntry, WhoeverIsMasterClosesARoomThatHasGrownOld) {
    Battle battle(Mode::Deathmatch, Start::InHangar);
    battle.Get<GameData>().rules.BattleRoomLifetime = 0.25;
    Guest& host = battle.AddHost();
    const auto room = battle.Enter().Client().CurrentRoom();
    host.Leave();
    battle.Run(1);
    EXPECT_TRUE(room->IsOpen() && battle.Client().IsMasterClient());
    battle.Run(15);
    EXPECT_FALSE(room->IsOpen() || room->IsVisible());
}

TEST(SpawnPoints, TakenAndOccupiedPointsAreSkippedUntilNoneIsLeft) {
    Battle battle;
    SpawnPoints& points = *SpawnPoints::Instance;
    ASSERT_EQ(points.PointsList().at(0).size(), 10);
    battle.Run(1);
    std::set<const engine::SceneObject*> given;
    for (int count = 0; count < 9; ++count) given.insert(&points.GetRandomPoint(1, 0));
    EXPECT_EQ(given.size(), 9);
    battle.Run(1);
    const engine::SceneObject& mine = points.GetRandomPoint(1, 0);
    EXPECT_FALSE(given.contains(&mine));  // it was unused longest
    battle.Run(11);
    for (int count = 0; count < 9; ++count) EXPECT_NE(&points.GetRandomPoint(1, 0), &mine);
}

TEST(SpawnPoints, ANamedPointIsUsedOnceAndOnlyIfItExists) {
    Battle battle(Mode::Deathmatch, Start::InHangar);
    Guest& host = battle.AddHost();
    battle.Spawn(host, Battle::Describe(host), {0, 0, -36});
    battle.server.Script("/battle/start", backend::Fault::Delay(1));
    battle.Depart().RunUntil([&] { return battle.Client().InRoom(); });
    battle.SendFrom(host, EventId::SpawnPointResponse, EventInfo_I(8));
    battle.Until("battle", 30);
    SpawnPoints& points = *SpawnPoints::Instance;
    EXPECT_LT(glm::distance(battle.Me().Position(), points.PointsList()[0][8].transform->WorldPosition()), .1f);
    battle.SendFrom(host, EventId::SpawnPointResponse, EventInfo_I(7));
    EXPECT_EQ(&points.GetRandomPoint(2, 0), points.PointsList()[0][7].transform.Get());
    battle.SendFrom(host, EventId::SpawnPointResponse, EventInfo_I(0));
    EXPECT_NE(&points.GetRandomPoint(2, 0), points.PointsList()[0][0].transform.Get()) << "an enemy stands there";
    battle.SendFrom(host, EventId::SpawnPointResponse, EventInfo_I(10));
    EXPECT_NO_THROW(points.GetRandomPoint(2, 0));
    EXPECT_EQ(battle.Logged("Warning in SpawnPoints"), 1);

    battle.SendFrom(host, EventId::TankKilled, EventInfo_II(1, 2));
    EXPECT_THAT(Battle::GotBy(host, EventId::SpawnPointResponse), SizeIs(1));
}

TEST(SpawnPoints, ALifeBeginsWhereNoEnemyWatches) {
    Battle battle;
    const glm::vec3 enemy{0, 0, -8};
    battle.AddPlayer("Ann", 0, enemy);
    battle.Me().Owner().SetWorldPosition({0, 0, -30});
    battle.RunFrames();
    SpawnPoints& points = *SpawnPoints::Instance;
    for (int life = 0; life < 4; ++life)
        EXPECT_GT(glm::distance(points.GetRandomPoint(1, 0).WorldPosition(), enemy), 20);
}

TEST(SpawnPoints, EachWhoComesIsNamedAPointThatIsKeptUntilHeAppears) {
    for (const Mode mode : {Mode::Deathmatch, Mode::Team}) {
        Battle battle(mode);
        const std::string room = battle.Client().CurrentRoom()->Name();
        Guest &ann = battle.AddGuest("Ann").Join(room), &bob = battle.AddGuest("Bob").Join(room);
        battle.Run(.2);
        if (mode == Mode::Team)  // a captain asks for both
            battle.SendFrom(ann, EventId::FirstRequestToMaster,
                            EventInfo_U({realtime::Custom{Battle::Describe(ann)}, bob.ActorNumber()}));
        const auto named = [](const Guest& guest) { return Battle::GotBy(guest, EventId::SpawnPointResponse); };
        ASSERT_THAT(named(ann), SizeIs(1));
        ASSERT_THAT(named(bob), SizeIs(1));
        EXPECT_NE(named(ann), named(bob));

        const int team = mode == Mode::Team ? 1 : 0;
        SpawnPoints& points = *SpawnPoints::Instance;
        battle.Run(SpawnPoints::BLOCKING_POINT_TIME + 1);
        for (int count = 0; count < 5; ++count) {
            const auto* given = &points.GetRandomPoint(1, team);
            const auto isGiven = [&](const SpawnPoints::Point& point) { return point.transform.Get() == given; };
            const auto index =
                std::ranges::find_if(points.PointsList()[team], isGiven) - points.PointsList()[team].begin();
            EXPECT_THAT(named(bob), Each(Not(EndsWith(fmt::format(" = {}", index)))));
        }
        points.SendFreePoint(bob.ActorNumber(), team);
        battle.Run(.2);
        EXPECT_THAT(named(bob), testing::AllOf(SizeIs(2), Each(named(bob).front())));
    }
}

}  // namespace
