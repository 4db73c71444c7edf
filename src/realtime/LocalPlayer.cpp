/*
 * Keeps the local player's properties from room to room. In a room, a change goes through the
 * Room; outside, it is applied at once and also recorded, to be sent after the entry.
 */
#include "realtime/LocalPlayer.h"

#include "realtime/Client.h"

namespace realtime {

void LocalPlayer::SetNickName(const std::string& nickName) {
    if (nickName != NickName()) Write({{property::NICKNAME, nickName}});
}

void LocalPlayer::SetUserId(const std::string& userId) { _reserved.Set(property::USER_ID, userId); }

bool LocalPlayer::Write(const Table& changes) {
    if (_client->InRoom()) return _client->CurrentRoom()->Write(ActorNumber(), changes);
    Apply(changes);
    for (const auto& [key, value] : changes) _changesSinceEntry.Set(key, value);
    return true;
}

Table LocalPlayer::PropertiesForEntry() {
    // The table built below already contains these changes, so only later ones remain to be sent.
    _changesSinceEntry.clear();
    Table properties = _reserved;
    for (const auto& [key, value] : _custom)
        if (!IsReserved(key)) properties.Set(key, value);
    return properties;
}

void LocalPlayer::SendChangesSinceEntry() {
    if (!_changesSinceEntry.empty()) Write(std::exchange(_changesSinceEntry, {}));
}

}  // namespace realtime
