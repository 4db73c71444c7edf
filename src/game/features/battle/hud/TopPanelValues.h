#pragma once
#include "engine/Engine.h"
#include "game/state/profile/IBattleWallet.h"

/// The figures at the top of the battle's screen.
class TopPanelValues : public engine::Component, public IBattleWallet {
public:
    /// The current instance; null outside a battle.
    static inline engine::Ref<TopPanelValues> Instance;

protected:
    void OnWake() override {
        Instance = this;
        IBattleWallet::Current = this;
    }
};
