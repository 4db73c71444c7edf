/*
 * Builds the list of log channels from the settings or the built-in table, fills in what is
 * missing, and registers a LogsManager and one ConsoleLogger per bound name. The first entry with
 * a name wins, so the settings must be read before the defaults are added. Binding comes last
 * because it looks each name up in the finished list. The list holds shared pointers, so its
 * copies refer to the same options.
 */
#include "game/common/logging/legacy/LoggersInstaller.h"

#include "engine/interface/look/Color.h"
#include "game/common/data/CollectionExtensions.h"
#include "game/common/logging/legacy/ConsoleLogger.h"

using namespace NV::Logger;
using CollectionExtensions::ExtractOrDefault;

COMPONENT(NV::DI::LoggersInstaller);

namespace NV::DI {
namespace {

/// A default channel, which exists whatever the settings say.
struct BuiltInChannel {
    std::string_view name;
    LogLevel level;
    glm::vec3 initialColor;     // used if the settings have no channels
    glm::vec3 completionColor;  // used if the settings lack this channel
};

// Each name bound in InstallBindings needs a row here, which guarantees that BindLoggers finds its
// channel.
const BuiltInChannel BUILT_IN_CHANNELS[] = {
    {"http", LogLevel::Error, {0, 0, 0}, {210, 135, 55}},
    {"gameData", LogLevel::Error, {255, 0, 255}, {255, 0, 255}},
    {"input", LogLevel::Warning, {255, 235, 4}, {255, 235, 4}},
    {"options", LogLevel::Warning, {0, 255, 255}, {0, 255, 255}},
    {"camera", LogLevel::Warning, {255, 0, 255}, {255, 0, 255}},
    {"adsServices", LogLevel::Warning, {255, 0, 0}, {255, 185, 175}},
    {"chat", LogLevel::Warning, {255, 0, 0}, {255, 185, 175}},
    {"socials", LogLevel::Warning, {0, 0, 0}, {138, 184, 0}},
    {"bank", LogLevel::Warning, {0, 0, 0}, {178, 184, 0}},
    {"scenes", LogLevel::Warning, {0, 0, 0}, {130, 175, 175}},
    {"vehicles", LogLevel::Warning, {0, 255, 0}, {235, 255, 160}},
    {"aiming", LogLevel::Warning, {0, 0, 0}, {235, 218, 106}},
    {"battle", LogLevel::Warning, {0, 0, 0}, {180, 180, 180}},
    {"tutor", LogLevel::Warning, {0, 0, 0}, {225, 200, 140}},
    {"tasks", LogLevel::Warning, {0, 0, 0}, {225, 200, 140}},
    {"clan", LogLevel::Warning, {0, 0, 0}, {225, 200, 140}},
    {"buffs", LogLevel::Warning, {0, 255, 255}, {0, 255, 255}},
};

// Maps bytes to the range 0 to 1: 255 becomes 1 and 51 becomes 0.2.
glm::vec4 Opaque(const glm::vec3& bytes) { return {bytes / 255.f, 1}; }

}  // namespace

template <engine::Text... NAMES> void LoggersInstaller::BindLoggers(engine::Container& container) {
    (container.Bind<NAMES, ConsoleLogger, ILogger>(*FindChannel(_channels, NAMES.View())), ...);
}

void LoggersInstaller::InstallBindings(engine::Container& container) {
    ReadChannels();
    InitChannels();
    container.Bind<LogsManager>(_channels);
    BindLoggers<"http", "gameData", "input", "options", "camera", "adsServices", "chat", "socials", "bank", "scenes",
                "vehicles", "aiming", "battle", "tutor", "tasks", "clan", "buffs">(container);
}

void LoggersInstaller::ReadChannels() {
    const engine::Json& stored = engine::Settings::Current()["logChannels"];
    // Without settings, "http" gets its initial colour (0, 0, 0); if the settings have a list that
    // lacks it, InitChannels adds it with (210, 135, 55).
    if (stored.IsNull()) {
        for (const auto& channel : BUILT_IN_CHANNELS)
            DefaultChannel(channel.name, channel.level, Opaque(channel.initialColor), true);
    }
    for (const engine::Json& channel : stored.Items()) {
        ui::Color color;
        ui::ReadText(color, channel["color"].StringOr("#FFFFFF"));
        // A stored channel that omits its level gets Warning, and one that omits "useColor" has
        // colouring off.
        DefaultChannel(channel["name"].StringOr(""), ExtractOrDefault(channel, "level", LogLevel::Warning), color,
                       channel["useColor"].BoolOr(false));
    }
}

void LoggersInstaller::InitChannels() {
    // Adds nothing after a start without settings, since every built-in name is then in the list.
    for (const auto& channel : BUILT_IN_CHANNELS)
        DefaultChannel(channel.name, channel.level, Opaque(channel.completionColor), true);
}

void LoggersInstaller::DefaultChannel(std::string_view name, LogLevel level, const glm::vec4& color, bool useColor) {
    // A name repeated in the settings therefore counts once, with the level and colour of its
    // first entry.
    if (FindChannel(_channels, name)) return;
    _channels.push_back(std::make_shared<ChannelOptions>(std::string(name), level, color, useColor));
}

}  // namespace NV::DI
