#pragma once
#include "engine/core/Enum.h"

/// Why the local player is out of a squad.
NAMED_ENUM(LeaveReasons, int, Kicked, Dissolved, Declined, SquadPreparingToBattle, EthernetFailed, GameClosed)

/// The battle that a captain takes his squad into.
struct BattleStart {
    int mapId = 0;
    bool isRandomMap = false;  // the captain chose the random map, and the id is that of the map drawn
};

namespace PhotonSquad {

/// The squad controller's states, which determine where the realtime client is connected. RoomsListenState is the
/// lobby, while the map page shows.
NAMED_ENUM(State, int, NotInSquadState, InSquadState, BattlePreparingState, InBattleState, RoomsListenState)

}  // namespace PhotonSquad
