/*
 * Registers the game's own types with the realtime library, giving each a number and a pair of
 * functions that turn it into bytes and back. The registration has to be done before a value of
 * these types is sent or received.
 */
#include "game/features/wire/RealtimeTypes.h"

#include "game/features/events/PhotonEventAdapter.h"
#include "game/features/matchmaking/RoomCountryInfo.h"
#include "game/features/wire/BonusInfo.h"
#include "game/features/wire/PlayerDisconnectInfo.h"
#include "game/features/wire/SendData.h"
#include "game/features/wire/TankData.h"
#include "realtime/types/TypeRegistry.h"

using Disconnect::PlayerDisconnectInfo;
using Matchmaking::RoomCountryInfo;

void RealtimeTypes::RegisterAll() {
    auto& types = realtime::TypeRegistry::Current();
    // The numbers are part of the wire format: each must be unique here and the same on all
    // clients, so changing one breaks the exchange with clients that use the old one.
    types.Register(65, PhotonEventAdapter::SerializeAdapter, PhotonEventAdapter::DeserializeAdapter);
    types.Register(84, TankData::Serialize, TankData::Deserialize);
    types.Register(66, BonusInfo::Serialize, BonusInfo::Deserialize);
    types.Register(68, PlayerDisconnectInfo::Serialize, PlayerDisconnectInfo::Deserialize);
    types.Register(82, RoomCountryInfo::Serialize, RoomCountryInfo::Deserialize);
    types.Register(83, PhotonSquad::SendData::Serialize, PhotonSquad::SendData::Deserialize);
}
