#pragma once

#include "game/features/battle/bots/settings/BotSettings.h"
#include "game/features/battle/bots/v2/AiSetPool.h"

namespace BotsV2 {

/// The settings of the four kinds of bot; one whose asset is missing is empty.
struct SettingsLoader {
    virtual ~SettingsLoader() = default;

    std::optional<BotSettings> AgressorSettings, FighterSettings, TargetSettings, TutorialSettings;
};

/// Reads Vantorra's assets when it is created.
struct SettingsLoaderVta : SettingsLoader {
    SettingsLoaderVta() {
        const auto load = [](std::string_view kind) {
            return BotSettings::Parse(engine::Resources::Current().Read(BotSettings::AssetPath("Vantorra", kind)));
        };
        AgressorSettings = load("Agressor");
        FighterSettings = load("Fighter");
        TargetSettings = load("Target");
        TutorialSettings = load("Tutorial");
    }
};

/// All that the bots of one game and mode need.
struct BotsContainer {
    virtual ~BotsContainer() = default;

    std::unique_ptr<SettingsLoader> settingsLoader;
    std::unique_ptr<AiSetPool> aiSetPool;
};

struct BotsContainerVta : BotsContainer {
    BotsContainerVta() { settingsLoader = std::make_unique<SettingsLoaderVta>(); }
};

struct BotsContainerVtaDM : BotsContainerVta {
    BotsContainerVtaDM() { aiSetPool = std::make_unique<AiSetPoolDM>(gameAi); }

    DeathmatchAI gameAi;
};

}  // namespace BotsV2
