#pragma once
#include "engine/Engine.h"

/// The page with the player's own figures.
class Statistics : public engine::Component {
public:
    /// None outside the hangar.
    static inline engine::Ref<Statistics> Instance;

    virtual void ShowStatistics() = 0;
    /// Of the page "CommonStat".
    virtual void SetupButtons() = 0;
};
