/*
 * Mirrors the lobby's room list and keeps one chosen room per map and game mode. Lobby updates
 * first change the list, then the choices are renewed and the map page gets its player counts. Two
 * flags steer this: one says that the next list must replace the old one, the other that the open
 * page has a list to count from. The page's appearance also starts an idle countdown that ends in
 * the main menu.
 */
#include "game/features/matchmaking/RoomInfoManager.h"

#include "engine/input/Input.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/PageMessages.h"
#include "game/features/matchmaking/IMapPage.h"
#include "game/features/matchmaking/RoomProperties.h"
#include "game/features/squads/SquadFacade.h"
#include "game/state/catalogue/items/IShopSelection.h"
#include "game/state/project/ProjectData.h"
#include "game/ui/pages/GUIPager.h"
#include "realtime/Client.h"

using namespace Novaru::Global::Messages;

COMPONENT(Novaru::ProjectLayer::RoomInfoManager::RoomInfoManager);

namespace Novaru::ProjectLayer::RoomInfoManager {

int RoomInfoManager::GetPlaceReserve(const realtime::Table& roomProperties) {
    return RoomProperties::Count(roomProperties, RoomProperties::RESERVED_PLACES);
}

void RoomInfoManager::OnWake() {
    Instance = this;
    // Joining a lobby or losing the connection makes the held rooms stale, so the next list starts
    // from nothing instead of being merged.
    _client->onJoinedLobby.Add(engine::On(this, [this] { _isFirstListDue = true; }));
    _client->onDisconnected.Add(engine::On(this, [this] { _isFirstListDue = true; }));
    _client->onRoomListUpdate.Add(engine::On<&RoomInfoManager::OnRoomListUpdate>(this));
    _messageBrokerGlobal->Receive<GameModeChangedMessage>().Subscribe(engine::On(this, [this] { RefreshInfo(true); }));
    _messageBrokerGlobal->Receive<MapSelectionAppearedMessage>().Subscribe(
        engine::On(this, [this](const MapSelectionAppearedMessage& message) {
            if (message.IsMapSelectionAppeared) OnMapPageAppeared();
            else _mapPage.Cancel();
        }));
}

bool RoomInfoManager::HasRoomList() const { return _client->InLobby() && !_isFirstListDue; }

RoomInfoManager::SelectedRooms& RoomInfoManager::Selected() { return _allModeSelectedRooms[_projectData->Mode()]; }

// Looks up with find, since Selected() would insert an entry for the mode. Only the room's name is
// stored, so a room that has left the list gives null.
const realtime::RoomInfo* RoomInfoManager::SelectedRoom(MapId map) const {
    const auto ofMode = _allModeSelectedRooms.find(_projectData->Mode());
    if (ofMode == _allModeSelectedRooms.end() || !ofMode->second.contains(map)) return nullptr;
    const std::optional<std::string>& name = ofMode->second.at(map).room;
    return name ? _allRooms.Find(*name) : nullptr;
}

void RoomInfoManager::OnRoomListUpdate(const std::vector<realtime::RoomInfo>& roomList) {
    // The flag is cleared before anything else, so HasRoomList can already be true for the
    // listeners of onFirstRoomList.
    const bool isFirst = std::exchange(_isFirstListDue, false);
    if (isFirst) _allRooms.clear();
    RoomsUpdated(roomList);
    _isReceivedRoomListUpdate = true;
    RefreshInfo(false);
    // Raised last, when the rooms and the page are up to date.
    if (isFirst) onFirstRoomList.Raise();
}

// An update holds only changes, so rooms it does not mention stay as they are.
void RoomInfoManager::RoomsUpdated(const std::vector<realtime::RoomInfo>& roomList) {
    for (const realtime::RoomInfo& room : roomList) {
        // A listed room is also dropped once it carries a squad captain.
        if (room.removedFromList || room.customProperties.contains(RoomProperties::SQUAD_CAPTAIN))
            _allRooms.erase(room.name);
        else _allRooms.Set(room.name, room);
    }
}

// Forgets the current mode's choices, but keeps those of other modes. If this lobby's list is
// already here, the counts show at once; otherwise old rooms are dropped and the page waits for
// the next update.
void RoomInfoManager::OnMapPageAppeared() {
    _mapPage.Cancel();
    Selected().clear();
    _isReceivedRoomListUpdate = HasRoomList();
    if (!_isReceivedRoomListUpdate) _allRooms.clear();
    RefreshInfo(false);
    LeaveIdlePage(_mapPage.Token());
}

/// A captain has the time only once, since his squad waits for him.
engine::Flow RoomInfoManager::LeaveIdlePage(engine::CancelToken) {
    // Input during the wait prolongs it. If the last input came 10 seconds before the first check,
    // left becomes 40 - 10 = 30; with no further input the next check finds 40 idle seconds, left
    // is 0 and the page closes.
    for (double left = MAP_SELECT_TIMEOUT; left > 0;) {
        co_await engine::Seconds(left);
        left = SquadFacade::InSquad() ? 0 : MAP_SELECT_TIMEOUT - engine::Input::Current().IdleSeconds();
    }
    Selected().clear();
    if (GUIPager::HasInstance()) GUIPager::ToMainMenu();
}

// Does nothing without a page. Rooms are chosen for all available maps, but counts are sent only
// for the shown ones.
void RoomInfoManager::RefreshInfo(bool isGameModeChanged) {
    const auto page = IMapPage::Current;
    if (!page) return;
    SelectedRooms& selected = Selected();
    if (_isReceivedRoomListUpdate || isGameModeChanged) {
        const int group = IShopSelection::CurrentVehicle ? IShopSelection::CurrentVehicleGroup() : 1;
        // The previous choice is passed in along with the list; for a map without one, the index
        // creates an empty selection. Without a current vehicle the group is 1.
        for (const MapId map : page->AvailableMaps())
            selected[map] = _matchMaker->SelectRoom(_allRooms, map, selected[map].room, group);
    }

    for (const MapId map : page->ShownMaps()) {
        // A mode change can choose rooms before a list has come, so the count stays 0 and the last
        // argument is true until then.
        const bool hasCount = _isReceivedRoomListUpdate && selected.contains(map);
        page->SetPlayersCount(map, hasCount ? selected[map].playersCount : 0, !_isReceivedRoomListUpdate);
    }
}

}  // namespace Novaru::ProjectLayer::RoomInfoManager
