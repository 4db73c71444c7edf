#pragma once
#include "game/common/logging/legacy/LogsManager.h"

namespace NV::DI {

/// Binds a logger for every channel of the log. The settings' "logChannels" take the place of the built-in list:
/// [{"name": "http", "level": "Verbose", "color": "#D28737", "useColor": true}]
class LoggersInstaller : public engine::Installer {
protected:
    void InstallBindings(engine::Container& container) override;

private:
    void ReadChannels();
    /// Appends the default channels that the list lacks.
    void InitChannels();
    void DefaultChannel(std::string_view name, Logger::LogLevel level, const glm::vec4& color, bool useColor);
    template <engine::Text... NAMES> void BindLoggers(engine::Container& container);

    Logger::ChannelList _channels;
};

}  // namespace NV::DI
