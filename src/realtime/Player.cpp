/*
 * Looks everything up at each call: the texts among the reserved properties, empty if missing, and
 * the roles in the client, where having no room means not being master.
 */
#include "realtime/Player.h"

#include "realtime/Client.h"

namespace realtime {

std::string Player::NickName() const { return ValueOr(_reserved, property::NICKNAME, std::string()); }

std::string Player::UserId() const { return ValueOr(_reserved, property::USER_ID, std::string()); }

bool Player::IsLocal() const { return this == &_client->LocalPlayer(); }

bool Player::IsMasterClient() const {
    const auto room = _client->CurrentRoom();
    return room && room->MasterClientId() == _actorNumber;
}

}  // namespace realtime
