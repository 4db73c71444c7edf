/*
 * Decides whether a carried consumable is used: the constructor takes its limit and visibility
 * from the settings and the catalogue, and TryUse draws the chance before counting and using.
 */
#include "game/features/battle/bots/consumables/BotConsumable.h"

#include "game/features/battle/bots/settings/BotItemSettings.h"
#include "game/state/catalogue/consumables/ConsumableInfo.h"
#include "game/state/config/GameData.h"

namespace Bots {

BotConsumable::BotConsumable(Bots::BotAI& brain, const BaseBotConsumableSettings* settings)
    : _botAI(brain), _settings(settings) {
    if (!settings) engine::ThrowMissing("the settings of a bot's consumable");
    const ConsumableInfo* info = GameData::Instance->consumableInfos.Find(settings->ConsumableID());
    _isHidden = !info || info->IsHidden();
    _maxUsageCount = settings->MaxUsageCount();
}

bool BotConsumable::TryUse() {
    // A draw of .3 against a chance of .25 refuses without counting a use.
    if (_settings && engine::Random::Current().Value() >= _settings->ChanceOfActivation()) return false;
    ++_usage;
    Use();
    return true;
}

}  // namespace Bots
