#pragma once

#include "game/common/exchange/Services.h"
#include "game/features/matchmaking/MatchMaker.h"
#include "game/state/project/GameMode.h"
#include "game/state/project/MapId.h"

namespace Novaru::ProjectLayer::RoomInfoManager {

/// Keeps the lobby's list of rooms. While the hangar's map page shows, it pre-selects a room for
/// each map, and has the page show how many players are in it.
class RoomInfoManager : public engine::Component {
public:
    static constexpr double MAP_SELECT_TIMEOUT = 40;

    static inline engine::Ref<RoomInfoManager> Instance;

    /// The places that a room holds for disconnected players.
    static int GetPlaceReserve(const realtime::Table& roomProperties);

    /// The listed rooms by name, without those of squads.
    const Matchmaking::MatchMaker::Rooms& AllRooms() const { return _allRooms; }
    /// The client is in the lobby, and AllRooms is that lobby's list.
    bool HasRoomList() const;
    /// The room that was pre-selected for the map in the current mode, if it is still listed.
    const realtime::RoomInfo* SelectedRoom(MapId map) const;

    /// Raised when the first list after joining the lobby has replaced AllRooms.
    engine::Event<> onFirstRoomList;

protected:
    void OnWake() override;

private:
    using SelectedRooms = std::map<MapId, Matchmaking::MatchMaker::Selection>;

    void OnRoomListUpdate(const std::vector<realtime::RoomInfo>& roomList);
    void RoomsUpdated(const std::vector<realtime::RoomInfo>& roomList);
    void OnMapPageAppeared();
    engine::Flow LeaveIdlePage(engine::CancelToken whileShown);
    void RefreshInfo(bool isGameModeChanged);
    SelectedRooms& Selected();

    engine::Inject<Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProjectData> _projectData;
    engine::Inject<Matchmaking::MatchMaker> _matchMaker;
    engine::Inject<realtime::Client> _client;

    Matchmaking::MatchMaker::Rooms _allRooms;
    std::map<Core::Enums::GameMode, SelectedRooms> _allModeSelectedRooms;
    bool _isFirstListDue = true;
    bool _isReceivedRoomListUpdate = false;  // since the map page appeared
    engine::CancelSource _mapPage;
};

}  // namespace Novaru::ProjectLayer::RoomInfoManager
