#pragma once

#include "game/features/wire/TankData.h"

class GameData;
class GameManager;
class LoadDialogs;
class ProfileInfo;
class SquadReadiness;
struct PlayerStat;
namespace Http {
class BattleServer;
}
namespace realtime {
class Client;
class NetworkObjects;
}  // namespace realtime

/// The second half of the way into a battle: in the room, the player gets his team, reports the start to the game
/// server, and creates his unit.
class OwnSpawn : public engine::Component {
public:
    /// Publishes the unit's parameters, and the figures of its row if it has one, as the local player's properties.
    void SetPlayerProperties(const TankData& unit, const PlayerStat* row = nullptr);

protected:
    void OnWake() override;

private:
    void OnPhotonJoinedRoom();
    engine::Flow OwnFirstSpawn(engine::CancelToken whileInRoom);
    // Each of these steps returns false if the spawn cannot go on. The failed step has then begun the return to the
    // hangar itself.
    engine::Task<bool> WaitForServerTime();
    engine::Task<bool> AssignTeam(TankData unit);
    engine::Task<bool> FindOpponents();
    bool IsMasterComing() const;
    engine::Task<bool> FindMaster(TankData unit);
    engine::Task<bool> RequestTeamFromMaster(TankData unit);
    void LeaveSilentMaster();
    void LookForAnotherRoom(const std::string& cause);
    engine::Task<bool> ReportBattleStart();

    TankData PrepareVehicleData() const;
    void SendTeamRequest(const TankData& unit);
    void OnTeamIdReceived(int teamId);
    void SpawnVehicle(TankData unit);
    void DisconnectFor(const std::string& cause);

    engine::Inject<realtime::Client> _client;
    engine::Inject<realtime::NetworkObjects> _objects;
    engine::Inject<::Http::BattleServer> _battleServer;
    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<LoadDialogs> _dialogs;
    engine::Ref<GameManager> _manager;
    engine::Ref<SquadReadiness> _squad;
    engine::CancelSource _inRoom;
};
