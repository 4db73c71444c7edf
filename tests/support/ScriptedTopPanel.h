#pragma once

#include "game/features/battle/hud/TopPanelValues.h"

/// A top panel that keeps what the battle tells it.
struct ScriptedTopPanel : TopPanelValues {
    int CurrentClientGold() const override { return gold; }
    void SetPlayerName(const std::string&) override {}
    void SetMoney(int, int goldOwned) override { gold = goldOwned; }
    float EarnedExperience() const override { return 0; }
    void ShowCriticalTime(int price) override { offer = price; }
    void HideCriticalTime() override { offer.reset(); }
    bool IsCriticalTimeShown() const override { return offer.has_value(); }
    void SetGoldRushAward(int) override {}
    void SwitchGoldRush(bool isShown) override { showsPot = isShown; }

    int gold = 0;
    bool showsPot = false;
    std::optional<int> offer;
};
