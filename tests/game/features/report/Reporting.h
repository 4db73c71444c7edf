/*
 * Puts a veteran into an offline realtime room and lets a test report the start and end of a
 * battle whose data it controls. SetUp leaves the client in a room and the scripted battle as the
 * current one; the start calls read that room, so they work only after it. Start and End run the
 * game until the reporter is done, while SendStart returns with the task still open in isStarted.
 */
#pragma once
#include "game/features/report/BattleServer.h"
#include "game/features/report/BattleStatisticsManager.h"
#include "game/features/report/IRunningBattle.h"
#include "game/state/config/GameData.h"
#include "game/state/network/requests/INetworkProcessor.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/profile/VehicleUpgrades.h"
#include "realtime/Client.h"
#include "support/Game.h"

/// A battle whose rows the test sets. The player's own is the first.
struct ScriptedBattle : engine::Service, IRunningBattle {
    // The own player is read from the first row, here and in DescribeOwnUnit, so a test may change
    // the rows but must not empty them.
    int OwnPlayerId() const override { return rows.front().playerId; }
    std::optional<OwnUnit> DescribeOwnUnit() const override { return OwnUnit{120.7f, 900, rows.front()}; }
    std::vector<PlayerStat> Rows() const override { return rows; }
    bool IsAccomplished() const override { return isAccomplished; }
    // The two clocks lie 1.5 apart, so a reported time shows which of them it came from.
    double SecondsByLocalClock() const override { return 40; }
    double SecondsByNetworkClock() const override { return 41.5; }

    std::vector<PlayerStat> rows = {{.playerId = 1}};
    bool isAccomplished = false;
};

/// A veteran in an offline room, who reports a scripted battle to the game server.
struct Reporting : testing::Test, Game {
    using Game::Run;
    static constexpr const char* START = "/battle/start";
    static constexpr const char* EVENTS = "/battle/events";

    explicit Reporting(const engine::Path& dataFolder = {}) : Game(dataFolder) {}

    void SetUp() override {
        Veteran().Play("menu");
        IRunningBattle::Current = &battle;
        auto& client = Get<realtime::Client>();
        client.SetOfflineMode(true);
        // A room can be made only once the client is connected, and CurrentRoom is dereferenced
        // below only once the client is in it.
        RunUntil([&] { return client.IsConnectedAndReady(); });
        client.CreateRoom("room");
        RunUntil([&] { return client.InRoom(); });
        client.CurrentRoom()->SetCustomProperties({{"mp", 701}, {"lv", 1}, {"gm", 1}});
    }
    Http::BattleServer& Reporter() { return Get<Http::BattleServer>(); }
    int TriesOfARequest() { return Get<Novaru::Core::Network::ServerSystem::INetworkProcessor>().DefaultRetryCount(); }
    bool IsInBattle() { return Get<GameData>().InBattle(); }

    void SendStart() {
        BattleStatisticsManager::ResetBattleStats();
        Reporter().PrepareToBattle();
        // Ends the task of an earlier start before StartBattle runs again; emplace alone would
        // destroy it only after the new call.
        isStarted.reset();
        const Http::BattleServer::Entry entry{
            .upgrades = std::make_shared<VehicleUpgrades>(1), .parameters = parameters, .consumables = {{2, 5}}};
        isStarted.emplace(Reporter().StartBattle(*Get<realtime::Client>().CurrentRoom(), entry, {}));
    }
    bool Start() {
        SendStart();
        RunUntil([&] { return isStarted->IsOver(); }, 300);
        return isStarted->Take();
    }
    void End() {
        Reporter().EndBattle("NormalDisconnectForUserRequest");
        RunUntil([&] { return !Reporter().IsWaitingForBattleEnd(); }, 600);
    }

    ScriptedBattle& battle = services.Bind<ScriptedBattle>();
    std::optional<engine::Task<bool>> isStarted;
    // Each entry shares this table, so a test edits it before the start to change what is sent.
    std::shared_ptr<Http::BattleServer::ParameterTable> parameters =
        std::make_shared<Http::BattleServer::ParameterTable>();
};
