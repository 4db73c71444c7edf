#pragma once
#include "engine/Engine.h"

/// The player's gold during a battle, which the profile counts when it checks a price.
class IBattleWallet {
public:
    /// None outside a battle.
    static inline engine::Ref<IBattleWallet> Current;

    /// The profile's gold, with what was earned and spent in this battle.
    virtual int CurrentClientGold() const = 0;

protected:
    ~IBattleWallet() = default;
};
