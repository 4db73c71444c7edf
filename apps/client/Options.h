#pragma once
#include "engine/Engine.h"

/// What the command line asks of the client.
struct Options {
    bool wantsHelp = false, isHeadless = false, isFast = false, isVerbose = false;
    std::string until;
    std::optional<double> timeout;
    engine::Path dataFolder, settingsFile, sceneFile, screenshot;
    std::optional<glm::ivec2> size;
    std::string locale;
    std::vector<std::string> clicks;

    /// Throws std::invalid_argument with a line that says what is wrong.
    static Options Read(std::span<char*> arguments);
    static std::string Help();
};
