#pragma once
#include "game/common/data/JsonPrefs.h"
#include "game/common/identity/Player.h"

namespace NV::Models {

/// How far a friendship has come, seen by the player who asked for it.
NAMED_ENUM(FriendStatus, int, STATUS_PENDING, STATUS_ACCEPTED, STATUS_DECLINED, STATUS_BLOCKED)

/// An entry of the friends table.
struct ScoresFriend : Player {
    explicit ScoresFriend(const JsonPrefs& prefs) : Player(Create(prefs)), Status(prefs.ValueInt("status")) {}

    bool Is(FriendStatus status) const { return Status == int(status); }

    /// A FriendStatus, kept as the server's number.
    int Status;
};

}  // namespace NV::Models
