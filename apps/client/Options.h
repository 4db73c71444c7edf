#pragma once
#include "game/composition/steps/Script.h"

/// The client's command-line options.
struct Options {
    bool wantsHelp = false, isHeadless = false, isFast = false, isVerbose = false;
    engine::Path dataFolder, sceneFile;
    std::vector<engine::Path> settingsFiles;  // later ones lie over earlier ones
    int serverDays = 0;
    std::optional<glm::ivec2> size;
    std::string locale;
    steps::Script script;

    /// Throws std::invalid_argument with a line that says what is wrong.
    static Options Read(std::span<char*> arguments);
    static std::string Help();
};
