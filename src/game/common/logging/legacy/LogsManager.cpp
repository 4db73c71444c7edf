/*
 * Finds a channel by linear search and returns a bare pointer, which the list still owns.
 */
#include "game/common/logging/legacy/LogsManager.h"

namespace NV::Logger {

ChannelOptions* FindChannel(const ChannelList& channels, std::string_view name) {
    auto found = std::ranges::find(channels, name, &ChannelOptions::name);
    return found == channels.end() ? nullptr : found->get();
}

}  // namespace NV::Logger
