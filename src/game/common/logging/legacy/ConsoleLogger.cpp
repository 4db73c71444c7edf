/*
 * Writes lines with the local time to the engine's log. The constructor subscribes to the
 * channel's options, and the handlers copy each new value into members that Write reads.
 */
#include "game/common/logging/legacy/ConsoleLogger.h"

#include "engine/text/DateTime.h"
#include "platform/Build.h"

using engine::Severity;

namespace NV::Logger {
namespace {

Severity SeverityOf(LogLevel level) {
    if (level == LogLevel::Error) return Severity::Error;
    return level == LogLevel::Warning ? Severity::Warning : Severity::Plain;
}

std::uint32_t RgbOf(const glm::vec4& color) {
    // Clamping keeps a channel within 0 to 255, so it cannot spill into its neighbour's bits. For
    // (1, 0.5, 0) the bytes are 255, 128 and 0, which gives FF8000; alpha is dropped.
    auto byte = [](float channel) { return std::uint32_t(engine::RoundToInt(engine::Clamp01(channel) * 255)); };
    return byte(color.r) << 16 | byte(color.g) << 8 | byte(color.b);
}

}  // namespace

ConsoleLogger::ConsoleLogger(const ChannelOptions& channel) {
    channel.level.Subscribe(engine::On(this, [this](LogLevel level) { _level = level; }));
    channel.useColor.Subscribe(engine::On(this, [this](bool useColor) { _useColor = useColor; }));
    channel.color.Subscribe(engine::On(this, [this](const glm::vec4& color) { _color = RgbOf(color); }));
}

void ConsoleLogger::Write(LogLevel level, std::string_view text) const {
    std::string line = fmt::format("<{}> {}", engine::FormatDate(engine::ToLocal(engine::Now()), "HH:mm:ss"), text);
    // The padding to six digits matters for colours with little red: pure blue must be 0000FF, not
    // FF.
    if (_useColor && platform::Build().isEditor) line = fmt::format("<color=#{:06X}>{}</color>", _color.load(), line);
    engine::LogLine(line, SeverityOf(level));
}

}  // namespace NV::Logger
