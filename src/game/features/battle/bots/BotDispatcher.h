#pragma once

#include "game/features/battle/units/IBotServices.h"
#include "game/features/matchmaking/IBotRoster.h"

class BotCreator;
class GameData;
class ProfileInfo;
struct KillEvent;
namespace Bots {
class BotAI;
}
namespace Novaru::Exchange {
class IMessageBrokerGlobal;
}
namespace realtime {
class Client;
class NetworkObjects;
}  // namespace realtime

/// Lists the battle's bots on every client. On the master it also adds bots to the room, removes them to make place for
/// players, and respawns them. BotDispatcherCount.cpp decides how many there are.
class BotDispatcher : public engine::Component, public IBotRoster, public IBotLayers, public IBotBrains {
public:
    /// Null outside a battle scene.
    static inline engine::Ref<BotDispatcher> Instance;

    /// One above the highest id in the battle, and at least FIRST_BOT_ID.
    static int NextBotId();
    /// The bot's brain runs on this client.
    static bool IsPlayerBot(int playerId) { return Instance && Instance->_botDict.contains(playerId); }
    /// The first bot layer that no unit has; 0, with an error, if all are taken.
    static int GetNewBotLayer();

    int TakeLayer(const VehicleController&) override { return GetNewBotLayer(); }
    int GetBotsLayerMaskForTeam(int teamId) const override;
    void BotTakesDamage(int botId, int attackerId) override;

    /// A brain registers itself while it runs on this client.
    void RegisterBotAI(Bots::BotAI* brain);
    void UnregisterBotAI(Bots::BotAI* brain);
    /// Publishes the number of registered brains.
    void RefreshBotCounter();
    /// No player's unit is alive.
    bool PlayersIsDead() const { return _playersIsDead; }

    // ---- on the master
    /// Creates one bot of the kind that the room, or the tutorial, calls for. A failure is logged.
    void CreateBotForCurrentProject();
    void RemoveBot(int botId);
    /// With `withGenerationDelay`, no further bot is created until a unit joins or a player leaves.
    void RemoveBot(VehicleController& bot, bool withGenerationDelay);
    void KickBot(int botId) override;
    /// Removes the bots with the lowest scores: of one team, or each from the team that has more.
    void RemoveUnnecessaryBots(int count, std::optional<int> teamId = {});

protected:
    void OnWake() override;

private:
    using Units = std::vector<engine::Ref<VehicleController>>;

    bool IsMaster() const;
    bool IsTeamMode() const;
    bool CanGoOn() const;
    int UnitCount() const;
    void UnregisterBot(int botId);

    void OnMainTankAppeared();
    void OnNewVehConnected(int playerId);
    void OnVehLeftTheGame(int playerId);
    void OnNewPlayerConnected();
    void OnRoomBusyListTrimmed() { CheckIfBotsRequired(false); }
    void OnIamMaster(bool isCreator);
    void OnBotKilled(const KillEvent& kill);
    void OnTankRespawned() { PlayersIsDeadCheckup(std::nullopt); }
    void PlayersIsDeadCheckup(std::optional<int> lostId);

    void StartBotEntry();
    engine::Routine CheckIfBotsRequired(bool waitBeforeBotCreating);
    engine::Routine BotEnterRoutine();
    engine::Routine TeamBalance();
    int FreePlaces() const;
    int DrawEngageDelay() const;

    void ScheduleRespawn(int botId);
    engine::Routine RespawnBot(int botId);
    engine::Routine RespawnAllCauseMaster();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<realtime::Client> _client;
    engine::Inject<realtime::NetworkObjects> _objects;
    engine::Ref<BotCreator> _creator;

    // By player id. A bot that this client removes leaves these at once, but the battle only at the frame's end.
    std::map<int, engine::Ref<Bots::BotAI>> _botDict;
    std::map<int, engine::Ref<VehicleController>> _allBots;
    std::map<int, engine::Routine> _respawns;
    std::array<Units, 2> _teamBots;

    engine::Routine _entry;
    double _lastEnterTime = 0;
    /// True while a count check or a balance step runs; the other routines wait for its end.
    bool _waitingForBotsInProgress = false;
    bool _botGenerationDelayed = false, _playersIsDead = false;
};
