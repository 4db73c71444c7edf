#pragma once
#include "engine/Engine.h"

/// The editor in which the player lays out the battle's buttons.
class BattleInterfaceSetting {
public:
    static inline engine::Ref<BattleInterfaceSetting> Instance;

    virtual void Enable() = 0;

protected:
    ~BattleInterfaceSetting() = default;
};
