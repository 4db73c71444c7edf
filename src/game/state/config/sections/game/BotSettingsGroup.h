#pragma once
#include "game/state/config/GameDataItem.h"
#include "game/state/config/rules/BotRules.h"
#include "game/state/config/sections/game/BotTypeSettings.h"

namespace Novaru::Core::Engine {

/// The container's own copy of the rules for bots, with the settings of each behaviour.
class BotSettingsGroup : public GameDataItemOf<BotSettingsGroup> {
public:
    BotSettingsGroup() : GameDataItemOf(std::string(BotRules::KEY)) {}
    bool TakePrefs(JsonPrefs& options) override;

    BotRules rules = BotRules::Off();
    /// A behaviour that an answer lacks keeps the settings that it had.
    engine::OrderedMap<std::string, std::optional<BotData::Common::BotTypeSettings>> BotBehaviourTypes{
        {"targetBot", {}}, {"fighterBot", {}}, {"agressorBot", {}}};
};

}  // namespace Novaru::Core::Engine
