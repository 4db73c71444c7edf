#pragma once
#include "engine/Engine.h"
#include "game/common/data/JsonPrefs.h"

namespace Novaru::Core::Broadcast::Common {

/// The part of the game in which a broadcast event happens.
NAMED_ENUM(ActionArea, int, Battle, Hangar, Account)
/// The players who receive a broadcast.
NAMED_ENUM(Channel, int, Country, Friends, Clan)

/// Which audiences get the broadcasts of one area, and for how long.
class BroadcastActionAreaSettings {
public:
    explicit BroadcastActionAreaSettings(const JsonPrefs& area);

    /// A bit for each channel, by its number.
    int ChannelsActivityMask() const { return _channelsActivityMask; }
    std::vector<Channel> GetActiveChannelsList() const;
    std::string ToString() const;

    int LifeTime;

private:
    bool IsActive(Channel channel) const;

    int _channelsActivityMask = 0;
};

}  // namespace Novaru::Core::Broadcast::Common
