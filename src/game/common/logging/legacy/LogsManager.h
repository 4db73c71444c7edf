#pragma once
#include "engine/Engine.h"
#include "game/common/logging/legacy/ILogger.h"

namespace NV::Logger {

/// The settings of one channel. A change reaches its logger at once.
struct ChannelOptions {
    explicit ChannelOptions(std::string name, LogLevel level = LogLevel::Warning, const glm::vec4& color = glm::vec4(1),
                            bool useColor = false)
        : name(std::move(name)), level(level), useColor(useColor), color(color) {}

    const std::string name;
    engine::Property<LogLevel> level;
    engine::Property<bool> useColor;
    engine::Property<glm::vec4> color;
};
using ChannelList = std::vector<std::shared_ptr<ChannelOptions>>;

/// Finds the first channel with exactly this name; none if there is no such channel.
ChannelOptions* FindChannel(const ChannelList& channels, std::string_view name);

/// Gives access to the log's channels, whose settings can be changed while the game runs.
class LogsManager : public engine::Service {
public:
    explicit LogsManager(ChannelList channels) : _channels(std::move(channels)) {}
    const ChannelList& Channels() const { return _channels; }
    ChannelOptions* GetChannel(std::string_view name) const { return FindChannel(_channels, name); }

private:
    ChannelList _channels;
};

}  // namespace NV::Logger
