#pragma once

#include "engine/Engine.h"

class BaseBotConsumableSettings;

namespace Bots {

class BotAI;

/// A consumable that a bot carries. At fixed moments `BotInventory` checks `CanUse`, and then calls `TryUse`. Counts
/// the uses, and draws their chance.
class BotConsumable : public engine::Object {
public:
    ~BotConsumable() override = default;
    bool CanUse() const { return !_isHidden && _usage < _maxUsageCount && IsDue(); }
    /// True if he has used it.
    bool TryUse();

protected:
    /// Throws without settings. A consumable that the catalogue hides or lacks is never used.
    BotConsumable(Bots::BotAI& brain, const BaseBotConsumableSettings* settings);
    /// A consumable without settings, which is used at every try.
    BotConsumable(Bots::BotAI& brain, int maxUsageCount) : _botAI(brain), _maxUsageCount(maxUsageCount) {}

    Bots::BotAI& BotAI() const { return _botAI; }
    virtual bool IsDue() const = 0;
    virtual void Use() = 0;

private:
    Bots::BotAI& _botAI;
    const BaseBotConsumableSettings* _settings = nullptr;
    int _maxUsageCount = 0, _usage = 0;
    bool _isHidden = false;
};
using IBotConsumable = BotConsumable;

}  // namespace Bots
