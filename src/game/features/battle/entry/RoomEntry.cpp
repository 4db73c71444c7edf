#include "game/features/battle/entry/RoomEntry.h"

#include "game/common/exchange/SignalBus.h"
#include "game/common/exchange/Signals.h"
#include "game/common/localization/Localizer.h"
#include "game/features/battle/connection/BattleConnectManager.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/entry/SquadReadiness.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/matchmaking/RealtimeConnector.h"
#include "game/features/matchmaking/RoomInfoManager.h"
#include "game/features/matchmaking/RoomProperties.h"
#include "game/features/report/BattleServer.h"
#include "game/features/squads/SquadFacade.h"
#include "game/features/squads/room/PhotonPlayerModel.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/GameManager.h"
#include "game/state/project/IAlerts.h"
#include "game/state/project/MainVehicle.h"
#include "realtime/Client.h"
#include "realtime/wire/Codes.h"

using engine::On;

COMPONENT(RoomEntry, _squad);

namespace {
constexpr double REFUSAL_PAUSE_SECONDS = 2, SPARE_RETURN_SECONDS = 60;
constexpr MapId OFFLINE_MAP = MapId::scnb_Marrowgate_1;
constexpr int OFFLINE_GROUP = 1;

/// In a squad, only the captain chooses a room.
bool ChoosesRoom() { return !SquadFacade::InSquad() || SquadFacade::IsCaptain(); }

/// The user ids for which a captain has the room hold places.
std::vector<std::string> ExpectedUsers() {
    std::vector<std::string> users;
    for (const int id : SquadFacade::PlayerIds())
        if (id != SquadFacade::Captain()->ID) users.push_back(std::to_string(id));
    return users;
}
}  // namespace

void RoomEntry::OnWake() {
    _roomInfoManager->onFirstRoomList.Add(On(this, [] { Dispatcher::Send(EventId::PhotonRoomListReceived); }));
    Dispatcher::Subscribe(EventId::PhotonRoomListReceived, On<&RoomEntry::OnRoomListReceived>(this));
    _client->onJoinRoomFailed.Add(On<&RoomEntry::OnJoinRoomFailed>(this));
    Dispatcher::Subscribe(EventId::MainTankAppeared, On<&RoomEntry::StopSpareReturn>(this));
    Dispatcher::Subscribe(EventId::TroubleDisconnect, On<&RoomEntry::StopSpareReturn>(this));
}

void RoomEntry::OnStart() {
    _battleServer->PrepareToBattle();
    SpareReturnToHangar(_entering.Token());
    ConnectToPhoton();
}

/// However the scene ends, the next battle finds no connection of this one.
void RoomEntry::OnDestroyed() {
    if (_client && _client->IsConnected()) _client->Disconnect();
}

engine::Flow RoomEntry::ConnectToPhoton() {
    if (_client->OfflineMode()) {
        _connector->Identify();
        _matchMaker->CreateRoom(OFFLINE_MAP, OFFLINE_GROUP);
    } else if (_client->InRoom()) {
        Dispatcher::Send(EventId::PhotonJoinedRoom);
    } else if (_roomInfoManager->HasRoomList()) {
        Dispatcher::Send(EventId::PhotonRoomListReceived);
    } else if (!co_await _connector->ConnectToPhotonAsync(UntilDestroyed())) {
        co_await engine::Seconds(REFUSAL_PAUSE_SECONDS);
        if (SquadFacade::InSquad()) SquadFacade::ErrorConnection();
        StopSpareReturn();
        GiveUp();
    }
}

engine::Flow RoomEntry::SpareReturnToHangar(engine::CancelToken) {
    co_await engine::Seconds(SPARE_RETURN_SECONDS);
    GiveUp();
}

/// The connection ends first, so that nothing is joined or paid for behind the message.
void RoomEntry::GiveUp() {
    Disconnect::BattleConnectManager::Instance->ForcedDisconnect("Cannot connect to the server", 0,
                                                                 On<&RoomEntry::ShowCannotConnect>(this));
}

void RoomEntry::ShowCannotConnect() {
    const std::string missing = _squad->MissingMembers();
    const Localizer& texts = *Localizer::Instance;
    IAlerts::Current().ShowMessage(
        Novaru::MessageBox::MessageBoxType::Info,
        missing.empty() ? texts.GetText("MB_CannotConnectToServer") : texts.GetText("squadMemberMissing", missing),
        On(this, [this] {
            _battleServer->EndBattle(Disconnect::BattleConnectManager::FAILURE_DISCONNECT_CAUSE);
            GameManager::ReturnToHangar();
        }));
}

void RoomEntry::OnRoomListReceived() {
    if (BattleController::PlayerInBattle()) return BattleController::EndBattle(EndBattleCause::AlreadyInBattle);
    if (!_client->InLobby()) return;
    _client->FetchServerTimestamp();
    if (ChoosesRoom()) JoinRoom(_matchMaker->TakeOwnRoomWish() ? nullptr : ChooseRoom());
}

/// The room that the map page has shown, while it is listed and has a place; else the best now. Null: a new one.
const realtime::RoomInfo* RoomEntry::ChooseRoom() const {
    const MapId map = GameManager::CurrentMap();
    const realtime::RoomInfo* shown = _roomInfoManager->SelectedRoom(map);
    if (shown && !_triedRooms.contains(shown->name) && _matchMaker->HasPlacesForMe(*shown)) return shown;
    auto rooms = _roomInfoManager->AllRooms();
    for (const std::string& tried : _triedRooms) rooms.erase(tried);
    const auto name = _matchMaker->SelectRoom(rooms, map, std::nullopt, MainVehicle::Chosen->vehicleGroup).room;
    return name ? _roomInfoManager->AllRooms().Find(*name) : nullptr;
}

void RoomEntry::JoinRoom(const realtime::RoomInfo* room) {
    const int* listedGroup = room ? realtime::Find<int>(room->customProperties, RoomProperties::LEVEL) : nullptr;
    const int group = listedGroup ? *listedGroup : _matchMaker->GetMatchmakingGroup(MainVehicle::Chosen->vehicleGroup);
    const realtime::RoomOptions options = _matchMaker->GetDefaultRoomOptions(GameManager::CurrentMap(), group);
    if (room) {
        _triedRooms.insert(room->name);
        _client->JoinOrCreateRoom(room->name, options, ExpectedUsers());
    } else _client->CreateRoom("", options, ExpectedUsers());
    _signalBus->Fire(BattleJoinedSignal{_profileInfo->IsBattleTutorial()});
}

/// Since the list came, the room may have closed, or its last place may have been taken or be held for a captain's
/// friend. The lobby's next list leads to another room.
void RoomEntry::OnJoinRoomFailed(int code) {
    const bool wasLate = code == realtime::result::ROOM_FULL || code == realtime::result::ROOM_CLOSED;
    if (wasLate && ChoosesRoom() && _client->JoinLobby()) return;
    Disconnect::BattleConnectManager::Instance->ReturnWithoutRoom();
}
