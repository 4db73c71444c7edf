#pragma once
#include "engine/Engine.h"

/// The window with the results of the last battle.
class AfterBattleStatistic {
public:
    static inline engine::Ref<AfterBattleStatistic> Instance;

    virtual void Show() = 0;
    /// Shows or hides the button that doubles the reward. It appears only while its video is ready.
    virtual void ShowHideRewardButton(bool isShown) = 0;

protected:
    ~AfterBattleStatistic() = default;
};
