#pragma once
#include <atomic>

#include "game/common/logging/legacy/LogsManager.h"

namespace NV::Logger {

/// Writes the lines of one channel to the engine's log, prefixed with the time of day and, in the editor, coloured.
class ConsoleLogger : public engine::Service, public ILogger {
public:
    explicit ConsoleLogger(const ChannelOptions& channel);

private:
    bool IsEnabled(LogLevel level) const override { return _level <= level; }
    void Write(LogLevel level, std::string_view text) const override;

    // Copies of the channel's settings, which workers may read.
    std::atomic<LogLevel> _level;
    std::atomic<std::uint32_t> _color;  // RRGGBB
    std::atomic<bool> _useColor;
};

}  // namespace NV::Logger
