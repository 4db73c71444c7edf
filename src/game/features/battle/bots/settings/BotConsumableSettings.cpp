/*
 * Reads the bots' settings from assets and then writes the given options into them. The load must
 * end first, as SetupBotSettings() skips a kind that is not yet stored. The Tutorial kind gets no
 * options here and keeps the values of its asset.
 */
#include "game/features/battle/bots/settings/BotConsumableSettings.h"

#include "game/common/data/JsonPrefs.h"
#include "game/state/project/GameManager.h"

namespace Bots {

// The options are taken by value, since the coroutine can still need them after its caller has
// returned.
engine::Flow BotConsumableSettings::LoadBotSettings_Async(engine::Json options) {
    co_await LoadCosumableSettingsFromResources_Async();
    SetupBotSettings(BotBehaviours::Agressor, options["agressorBot"]);
    SetupBotSettings(BotBehaviours::Fighter, options["fighterBot"]);
    SetupBotSettings(BotBehaviours::Target, options["targetBot"]);
}

/// Each asset is read once in a run, since living brains point into it.
engine::Task<> BotConsumableSettings::LoadCosumableSettingsFromResources_Async() {
    for (const BotBehaviours kind : engine::ValuesOf<BotBehaviours>()) {
        if (_settings.contains(kind)) continue;
        const std::string path = BotSettings::AssetPath(GameManager::CurrentResourcesFolder(), engine::NameOf(kind));
        auto settings = BotSettings::Parse(co_await engine::Resources::ReadAsync(path));
        // An asset that yields no settings leaves the kind out, and the next load tries it again.
        // If another load has stored the kind during the wait, try_emplace keeps that one and its
        // address.
        if (settings) _settings.try_emplace(kind, std::move(*settings));
    }
}

void BotConsumableSettings::SetupBotSettings(BotBehaviours kind, const engine::Json& options) {
    if (!_settings.contains(kind)) return;
    SettingsOf(kind).SetSettings(options);
    SetConsumableChanceUse(SettingsOf(kind), options["consumables"]);
}

void BotConsumableSettings::SetConsumableChanceUse(BotSettings& settings, const engine::Json& chances) {
    for (const engine::Json& element : chances.Items()) {
        if (!element.IsObject()) continue;
        const JsonPrefs entry(element);
        // An id for which this kind has no settings is skipped.
        if (auto* consumable = settings.GetSettingsByID(entry.ValueInt("id")))
            consumable->SetChanceOfActivation(entry.ValueInt("chance"));
    }
}

}  // namespace Bots
