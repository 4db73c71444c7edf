#pragma once
#include "engine/Engine.h"
#include "game/state/profile/IBattleWallet.h"

/// The figures at the top of the battle's screen.
class TopPanelValues : public engine::Component, public IBattleWallet {
public:
    /// The current instance; null outside a battle.
    static inline engine::Ref<TopPanelValues> Instance;

    virtual void SetPlayerName(const std::string& name) = 0;
    /// Sets the silver and gold with which the player enters the battle.
    virtual void SetMoney(int silver, int gold) = 0;
    virtual float EarnedExperience() const = 0;

    /// The offer to prolong the battle for gold.
    virtual void ShowCriticalTime(int price) = 0;
    virtual void HideCriticalTime() = 0;
    virtual bool IsCriticalTimeShown() const = 0;

    virtual void SetGoldRushAward(int award) = 0;
    /// Shows or hides the pot that the player may collect.
    virtual void SwitchGoldRush(bool isShown) = 0;

protected:
    void OnWake() override {
        Instance = this;
        IBattleWallet::Current = this;
    }
};
