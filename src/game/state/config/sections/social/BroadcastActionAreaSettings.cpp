/*
 * Reads the settings of one area and packs its active channels into a bit mask, from which the
 * list and the text are then made.
 */
#include "game/state/config/sections/social/BroadcastActionAreaSettings.h"

#include "game/state/config/OptionRecords.h"

namespace Novaru::Core::Broadcast::Common {

namespace {

constexpr int DEFAULT_LIFE_TIME = 55;

// The channel's number is the position of its bit: number 2 gives 1 << 2, which is 4. Renumbering
// the channels therefore changes the meaning of a mask.
int BitOf(Channel channel) { return 1 << std::to_underlying(channel); }

}  // namespace

// Each channel has its own boolean option. With the channels numbered 0 and 2 switched on, the
// mask is 1 | 4 = 5.
BroadcastActionAreaSettings::BroadcastActionAreaSettings(const JsonPrefs& area)
    : LifeTime(area.ValueInt("lifetime", DEFAULT_LIFE_TIME)) {
    for (Channel channel : engine::ValuesOf<Channel>())
        if (area.ValueBool(Engine::KeyOf(channel))) _channelsActivityMask |= BitOf(channel);
}

std::vector<Channel> BroadcastActionAreaSettings::GetActiveChannelsList() const {
    std::vector<Channel> channels;
    for (Channel channel : engine::ValuesOf<Channel>())
        if (IsActive(channel)) channels.push_back(channel);
    return channels;
}

std::string BroadcastActionAreaSettings::ToString() const {
    constexpr std::string_view LINE = "{0} : {1}\n";
    std::string text =
        "Novaru.Core.Broadcast.Common.BroadcastActionAreaSettings" + engine::Format(LINE, "LifeTime", LifeTime);
    // Inactive channels get a line too, unlike in GetActiveChannelsList.
    for (Channel channel : engine::ValuesOf<Channel>()) text += engine::Format(LINE, channel, IsActive(channel));
    return text;
}

bool BroadcastActionAreaSettings::IsActive(Channel channel) const {
    return (_channelsActivityMask & BitOf(channel)) != 0;
}

}  // namespace Novaru::Core::Broadcast::Common
