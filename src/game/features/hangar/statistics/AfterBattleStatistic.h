#pragma once
#include "engine/Engine.h"

/// The window with the results of the last battle.
class AfterBattleStatistic {
public:
    static inline engine::Ref<AfterBattleStatistic> Instance;

    virtual void Show() = 0;
    /// The button that doubles the reward is shown only while its video is ready, too.
    virtual void ShowHideRewardButton(bool isShown) = 0;

protected:
    ~AfterBattleStatistic() = default;
};
