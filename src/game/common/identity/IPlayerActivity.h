#pragma once
#include "engine/Engine.h"

namespace NV {

/// Stores the time of each player's last activity, in Unix seconds. `Player` records read and update it here.
class IPlayerActivity {
public:
    static inline engine::Ref<IPlayerActivity> Current;

    /// 0 for a player who was never seen.
    virtual std::int64_t LastActivityTimestamp(int playerId) const = 0;
    /// Ignores a time below 1, and one that is not later than the known one.
    virtual void SetLastActivityTimestamp(int playerId, std::int64_t timestamp, const std::string& nickName) = 0;
    virtual bool IsOnline(int playerId) const = 0;

protected:
    ~IPlayerActivity() = default;
};

}  // namespace NV
