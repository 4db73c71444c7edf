#pragma once

#include "realtime/types/Value.h"

namespace PhotonSquad {

inline constexpr std::uint8_t SQUAD_COMMANDS_EVENT_CODE = 2;

NAMED_ENUM(Command, std::uint8_t, PREPARE_TO_BATTLE, BATTLE_CANCELED, GO_TO_BATTLE, DISSOLVE_SQUAD, KICK,
           NOT_ENOUGH_FUEL, ACCEPT_PLAYER, DECLINE_PLAYER, CHANGE_READINESS, READY, START_BATTLE, Leave)

/// A command from one member of a squad to the others in his room.
struct SendData {
    static realtime::Bytes Serialize(const SendData& message);
    /// Throws realtime::UnreadableBytes.
    static SendData Deserialize(realtime::ByteView bytes);

    int senderID = 0;  // the profile id that the sender claims
    Command command{};
    realtime::Value data{};  // nothing, an integer, a boolean, or a list of integers and booleans
};

}  // namespace PhotonSquad
