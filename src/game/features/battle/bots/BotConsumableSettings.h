#pragma once
#include "engine/Engine.h"

namespace Bots {

/// Which consumables each kind of bot uses, and how readily.
class BotConsumableSettings {
public:
    /// Begins to load from the options' "BotSettings", and returns at once.
    virtual void LoadBotSettings(engine::Json botSettings) = 0;

protected:
    ~BotConsumableSettings() = default;
};

}  // namespace Bots
