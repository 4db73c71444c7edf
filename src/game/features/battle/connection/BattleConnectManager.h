#pragma once

#include <any>

#include "engine/Engine.h"

class ProfileInfo;
class SignalBus;
namespace Http {
class BattleServer;
}
namespace realtime {
class Client;
class Player;
struct EventData;
}  // namespace realtime

namespace Disconnect {

/// Follows the connection during a battle: turns the room's callbacks into battle events, and leaves the room in order.
class BattleConnectManager : public engine::Component {
public:
    enum class CatcherState { Sleep, InBattle, InRoom, WaitingMasterResponse, ForcedDisconnect };

    static constexpr const char* NORMAL_DISCONNECT_CAUSE = "NormalDisconnectForUserRequest";
    static constexpr const char* FAILURE_DISCONNECT_CAUSE = "FailureDisconnect";

    /// Null outside a battle scene.
    static inline engine::Ref<BattleConnectManager> Instance;

    bool InBattle() const { return _state == CatcherState::InBattle; }
    /// Tells the master, waits a moment for his answer, and disconnects. The callback follows the disconnect, and tells
    /// the player about it; without one, he gets the message of a lost connection.
    void ForcedDisconnect(const std::string& cause, int exitState = 0, engine::Callback<> afterDisconnect = {});
    /// Leaves the room and enters the battle once more from its beginning, without a word to the player.
    void BeginAnew(const std::string& cause);
    /// Shows the player that no room could be joined, and returns to the hangar.
    void ReturnWithoutRoom();
    /// The lowest actor number among the other players; -1 if there are none.
    int GetNextMasterId() const;

    /// Keeps a value for as long as the scene lives.
    void StoreValue(const std::string& name, std::any value) { _storeForReconnect[name] = std::move(value); }
    /// Null unless a value of that type is stored under the name.
    template <class T> const T* GetStoredValue(const std::string& name) const {
        const auto found = _storeForReconnect.find(name);
        return found == _storeForReconnect.end() ? nullptr : std::any_cast<T>(&found->second);
    }

protected:
    void OnWake() override;

private:
    void ListenToClient();
    void OnJoinedRoom();
    void OnMasterClientSwitched(realtime::Player& master);
    void OnDisconnected();
    void OnObjectEvent(const realtime::EventData& event);
    bool RemovesOwnSoldier(const realtime::EventData& event) const;
    void OnNormalDisconnectNotice(int playerId);
    void OnMasterDisconnectAnswer();
    void OnMainTankAppeared() { _state = CatcherState::InBattle; }
    void OnImMaster();
    engine::Flow OnApplicationPause(bool isPaused);

    engine::Routine LeaveInOrder();
    engine::Routine WatchBusyList();
    void TrimBusyList();

    engine::Inject<realtime::Client> _client;
    engine::Inject<::Http::BattleServer> _battleServer;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<SignalBus> _signalBus;

    CatcherState _state = CatcherState::Sleep;
    std::map<std::string, std::any> _storeForReconnect;
    std::vector<engine::Callback<>> _afterDisconnect;
    engine::Routine _leaving, _busyListCheck;
    std::optional<double> _lastPausedAt;  // real time
};

}  // namespace Disconnect
