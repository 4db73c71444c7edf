#pragma once

#include "game/features/battle/bots/settings/BotSettings.h"
#include "game/features/matchmaking/MatchmakerRule.h"
#include "game/state/config/loading/OptionsReceivers.h"

namespace Bots {

/// Holds the settings of the four kinds of bot for the run, and lays the server's options over them.
class BotConsumableSettings : public engine::Service, public IBotOptionsReceiver {
public:
    using BotBehaviours = Novaru::Core::Enums::BotBehaviours;

    void LoadBotSettings(engine::Json botSettings) override { LoadBotSettings_Async(std::move(botSettings)); }

    /// Throws while the kind's asset is not loaded. The settings keep their address from then on.
    auto& SettingsOf(this auto& self, BotBehaviours kind) {
        const auto found = self._settings.find(kind);
        if (found == self._settings.end()) engine::ThrowMissing("the settings of a kind of bot");
        return found->second;
    }
    const BotSettings& AgressorSettings() const { return SettingsOf(BotBehaviours::Agressor); }
    const BotSettings& FighterSettings() const { return SettingsOf(BotBehaviours::Fighter); }
    const BotSettings& TargetSettings() const { return SettingsOf(BotBehaviours::Target); }
    const BotSettings& TutorialSettings() const { return SettingsOf(BotBehaviours::Tutorial); }

private:
    engine::Flow LoadBotSettings_Async(engine::Json options);
    engine::Task<> LoadCosumableSettingsFromResources_Async();
    void SetupBotSettings(BotBehaviours kind, const engine::Json& options);
    static void SetConsumableChanceUse(BotSettings& settings, const engine::Json& chances);

    std::map<BotBehaviours, BotSettings> _settings;
};

}  // namespace Bots
