/*
 * Manages the client's presence in a battle room, driven by callbacks of the realtime client and
 * by dispatcher events. A wanted exit runs from ForcedDisconnect through LeaveInOrder to the
 * client's disconnection, after which OnDisconnected calls what was queued in _afterDisconnect. A
 * disconnection with nothing queued, and not marked as normal by the battle, is reported as
 * trouble. _state links the parts: the leaving routine waits on it, and the master's answer
 * changes it. As master, the client also removes players from the room's busy list once their time
 * to return is over.
 */
#include "game/features/battle/connection/BattleConnectManager.h"

#include "engine/runtime/Runtime.h"
#include "game/common/exchange/SignalBus.h"
#include "game/common/exchange/Signals.h"
#include "game/common/localization/Localizer.h"
#include "game/common/logging/Log.h"
#include "game/features/battle/combat/BattleKills.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/matchmaking/MatchMaker.h"
#include "game/features/matchmaking/RoomProperties.h"
#include "game/features/report/BattleServer.h"
#include "game/features/report/BattleStatisticsManager.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/GameManager.h"
#include "game/state/project/IAlerts.h"
#include "game/state/project/SceneLoader.h"
#include "platform/Build.h"
#include "realtime/Client.h"
#include "realtime/objects/NetworkView.h"
#include "realtime/wire/ObjectEvents.h"

using engine::On;
using Target = Dispatcher::EventTargetType;

COMPONENT(Disconnect::BattleConnectManager);

namespace Disconnect {

namespace {
// Seconds: until the first check of the busy list, between its checks, and until a leaver stops waiting.
constexpr double RECONNECT_DELAY = 0.5, RECONNECT_REPEAT_INTERVAL = 2, MAX_MASTER_RESPONSE_WAITING = 3;
}  // namespace

void BattleConnectManager::OnWake() {
    Instance = this;
    ListenToClient();
    Dispatcher::Subscribe(EventId::MainTankAppeared, On<&BattleConnectManager::OnMainTankAppeared>(this));
    Dispatcher::Subscribe(EventId::NowImMaster, On<&BattleConnectManager::OnImMaster>(this));
    Dispatcher::Subscribe(EventId::NormalDisconnectNotice, On<&BattleConnectManager::OnNormalDisconnectNotice>(this));
    Dispatcher::Subscribe(EventId::MasterDisconnectAnswer, On<&BattleConnectManager::OnMasterDisconnectAnswer>(this));
    _signalBus->Subscribe<SignalResponseBattleClosed>(On(this, [this] { ForcedDisconnect("Battle closed"); }));

    engine::Runtime& runtime = engine::Runtime::Current();
    runtime.onPause.Add(On<&BattleConnectManager::OnApplicationPause>(this));
    // Quitting counts as a deliberate exit, so the onLeftRoom handler will send LeftRoom.
    runtime.onQuit.Add(On(this, [this] { _state = CatcherState::ForcedDisconnect; }));
}

void BattleConnectManager::ListenToClient() {
    // The flag tells how this client became master: true for a room that it has created, false
    // when it has taken over from another player.
    _client->onCreatedRoom.Add(On(this, [] { Dispatcher::Send(EventId::NowImMaster, EventInfo_B(true)); }));
    _client->onJoinedRoom.Add(On<&BattleConnectManager::OnJoinedRoom>(this));
    _client->onMasterClientSwitched.Add(On<&BattleConnectManager::OnMasterClientSwitched>(this));
    _client->onCreateRoomFailed.Add(On<&BattleConnectManager::ReturnWithoutRoom>(this));
    _client->onDisconnected.Add(On<&BattleConnectManager::OnDisconnected>(this));
    _client->onObjectEvent.Add(On<&BattleConnectManager::OnObjectEvent>(this));
    _client->onPlayerEnteredRoom.Add(On(this, [](realtime::Player& player) {
        Dispatcher::Send(EventId::NewPlayerConnected, EventInfo_I(player.ActorNumber()));
    }));
    _client->onLeftRoom.Add(On(this, [this] {
        if (_state == CatcherState::ForcedDisconnect) Dispatcher::Send(EventId::LeftRoom);
    }));
}

void BattleConnectManager::OnJoinedRoom() {
    _state = CatcherState::InRoom;
    Dispatcher::Send(EventId::PhotonJoinedRoom);
}

void BattleConnectManager::OnMasterClientSwitched(realtime::Player& master) {
    // Each client hears of the switch, but only the new master's own client announces it.
    if (master.IsLocal()) Dispatcher::Send(EventId::NowImMaster, EventInfo_B(false));
}

void BattleConnectManager::ReturnWithoutRoom() {
    const std::string cause = "RoomWasDestroyedWhileReconnecting";
    Dispatcher::Send(EventId::JoinRoomFailed);
    IAlerts::Current().ShowMessage(Novaru::MessageBox::MessageBoxType::Info,
                                   Localizer::Instance->GetText("NTPConnectionError"));
    BattleStatistics::Set("ConnectionFailed", 1);
    BattleStatistics::Set("PhotonDisconnect", 1);
    _battleServer->EndBattle(cause);
    GameManager::ReturnToHangar();
    Dispatcher::Send(EventId::PhotonDisconnectWithCause, EventInfo_S(cause));
}

void BattleConnectManager::OnDisconnected() {
    // Ends the leaving routine and the watch over the busy list, which both belong to the lost
    // connection.
    StopAllRoutines();
    const bool isNormal = BattleController::Instance && BattleController::Instance->NormalDisconnect();
    // The list is emptied before the calls, so a callback that leaves again adds to a new list and
    // not to the one being walked through, and none is called twice.
    const auto callbacks = std::exchange(_afterDisconnect, {});
    for (const auto& callback : callbacks) callback();
    if (isNormal || !callbacks.empty()) return;
    // Credits the pending kills before the listeners of the two events below learn that the battle
    // has broken off.
    BattleKills::Settle();
    Novaru::Core::Analysis::Log::Error("TroubleDisconnect because photon was disconected!", true);
    Dispatcher::Send(EventId::PhotonDisconnectWithCause, EventInfo_S("Disconnect due to communication problems"));
    Dispatcher::Send(EventId::TroubleDisconnect);
}

/// A master who removes the player's soldier, or has his connection closed, has thrown him out.
void BattleConnectManager::OnObjectEvent(const realtime::EventData& event) {
    if (event.code != realtime::event::CLOSE_CONNECTION && !RemovesOwnSoldier(event)) return;
    using Matchmaking::MatchMaker;
    // The room's name is read while there still is a current room, so this has to precede the
    // disconnection. No callback is queued here, so OnDisconnected reports trouble unless the
    // battle calls it normal.
    MatchMaker::Instance->AvoidRoom(_client->CurrentRoom()->Name(), MatchMaker::FOR_GOOD);
    _client->Disconnect();
}

bool BattleConnectManager::RemovesOwnSoldier(const realtime::EventData& event) const {
    const int* viewId = event.code == realtime::event::DESTROY_OBJECT ? event.CustomData().As<int>() : nullptr;
    // Whole division yields the owner of a view id: with 1000 ids per actor, say, 3002 would
    // belong to actor 3.
    const bool isOwn = viewId && *viewId / realtime::VIEW_IDS_PER_ACTOR == _client->LocalPlayer().ActorNumber();
    if (!isOwn || !BattleController::PlayerInBattle()) return false;
    const VehicleController* soldier = BattleController::MyVehicle();
    // The soldier may already be gone when the event is handled, and then the owner's number is
    // enough. While he exists the id must be his, so that the removal of another of the player's
    // objects does not end the battle.
    return !soldier || soldier->NetworkView()->ViewId() == *viewId;
}

// ---- leaving in order

void BattleConnectManager::ForcedDisconnect(const std::string& cause, int exitState,
                                            engine::Callback<> afterDisconnect) {
    // Fired on each call, even if the client is offline or already leaving.
    _signalBus->Fire(BattleLeftSignal{cause, exitState});
    // No disconnection will follow here to run the queue, so the callback is called directly.
    if (!_client->IsConnected()) {
        _state = CatcherState::ForcedDisconnect;
        if (afterDisconnect) afterDisconnect();
        return;
    }
    if (afterDisconnect) _afterDisconnect.push_back(afterDisconnect);
    // A second request during the wait only adds its callback; one disconnection then serves both.
    if (!_leaving.IsRunning()) _leaving = LeaveInOrder();
}

// The scene is reloaded only after the disconnection, so the new start does not meet the old
// connection.
void BattleConnectManager::BeginAnew(const std::string& cause) {
    ForcedDisconnect(cause, 0, On(this, [] { SceneLoader::loadScene(engine::Scenes::Current().ActiveName()); }));
}

engine::Routine BattleConnectManager::LeaveInOrder() {
    // Set before the notice is sent, because OnMasterDisconnectAnswer ignores an answer that
    // arrives in any other state.
    _state = CatcherState::WaitingMasterResponse;
    // Only a player with a unit is answered.
    if (_client->InRoom() && BattleController::MyVehicle()) {
        const EventInfo_I me(BattleController::MyPlayerId());
        // A master who leaves turns to another player, since he cannot usefully ask himself.
        // Everyone else gets -1 and writes to the master, as does a master who is alone in the
        // room.
        const int successor = _client->IsMasterClient() ? GetNextMasterId() : -1;
        Dispatcher::Send(EventId::NormalDisconnectNotice, me, successor < 0 ? Target::ToMaster : Target::ToSpecific,
                         successor);
        // Goes on at the answer or after 3 s, whichever comes first, so a silent master cannot
        // hold the player back.
        co_await engine::AnyOf(engine::Until([this] { return _state == CatcherState::ForcedDisconnect; }),
                               engine::Seconds(MAX_MASTER_RESPONSE_WAITING));
    }
    // After a timeout the state is still that of waiting. It has to change before the
    // disconnection, or the onLeftRoom handler would send no LeftRoom.
    _state = CatcherState::ForcedDisconnect;
    _client->Disconnect();
}

int BattleConnectManager::GetNextMasterId() const {
    const auto room = _client->CurrentRoom();
    return room && room->PlayerCount() > 1 ? room->OtherPlayers().front()->ActorNumber() : -1;
}

void BattleConnectManager::OnNormalDisconnectNotice(int playerId) {
    // Answers only for a unit that this client knows; a leaver without an answer runs into his
    // time limit.
    if (BattleController::FindVehicle(playerId))
        Dispatcher::Send(EventId::MasterDisconnectAnswer, EventInfo_SimpleEvent(), Target::ToSpecific, playerId);
}

/// An unrequested answer is ignored, as it would stop the battle's clock.
void BattleConnectManager::OnMasterDisconnectAnswer() {
    // The change of state is the signal itself: it fulfils the condition that LeaveInOrder waits
    // for.
    if (_state == CatcherState::WaitingMasterResponse) _state = CatcherState::ForcedDisconnect;
}

engine::Flow BattleConnectManager::OnApplicationPause(bool isPaused) {
    if (platform::Build().isEditor || _profileInfo->IsBattleTutorial()) co_return;
    co_await engine::NextFrame();
    const double now = engine::Time().real;
    // Pausing stores the time; coming back fetches and clears it, so each pause is measured once
    // and a return without a pause does nothing. Paused at 100 and back at 170, a player is away
    // for 70 s, which ends the battle if the limit is 60.
    const auto pausedAt = std::exchange(_lastPausedAt, isPaused ? std::optional(now) : std::nullopt);
    if (!isPaused && pausedAt && now - *pausedAt > _client->settings.keepAliveInBackground)
        BattleController::EndBattle(EndBattleCause::ApplicationPaused);
}

// ---- the players who may come back

void BattleConnectManager::OnImMaster() {
    // Becoming master again while the watch still runs must not start a second one.
    if (!_busyListCheck.IsRunning()) _busyListCheck = WatchBusyList();
}

engine::Routine BattleConnectManager::WatchBusyList() {
    co_await engine::Seconds(RECONNECT_DELAY);
    while (_client->InRoom()) {
        // Asked anew in each round, since the role can pass to another player and come back while
        // the watch runs.
        if (_client->IsMasterClient()) TrimBusyList();
        co_await engine::Seconds(RECONNECT_REPEAT_INTERVAL);
    }
}

void BattleConnectManager::TrimBusyList() {
    using namespace RoomProperties;
    const auto room = _client->CurrentRoom();
    const auto* listed = realtime::Find<realtime::Array>(room->CustomProperties(), BUSY_LIST);
    if (!listed) return;
    std::vector<PlayerDisconnectInfo> held = BusyList(room->CustomProperties());
    // Written as a negation so that a NaN time is removed too, since each comparison with NaN is
    // false. A player whose time ends exactly now stays for this round.
    std::erase_if(held, [&](const auto& player) { return !(player.ReconnectTill >= _client->Time()); });
    // Without this return the room's properties would be written every 2 s even when nobody has
    // been dropped.
    if (held.size() == listed->size()) return;

    const realtime::Value remaining = held.empty() ? realtime::Value() : realtime::Value(ToArray(held));
    // The list and the number of reserved places go out in one update, so that they agree with
    // each other.
    room->SetCustomProperties({{BUSY_LIST, remaining}, {RESERVED_PLACES, int(held.size())}});
    Dispatcher::Send(EventId::RoomBusyListTrimmed);
}

}  // namespace Disconnect
