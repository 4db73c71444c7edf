#pragma once
#include "engine/Engine.h"

/// The page with the player's statistics.
class Statistics : public engine::Component {
public:
    /// The current instance; null outside the hangar.
    static inline engine::Ref<Statistics> Instance;

    virtual void ShowStatistics() = 0;
    /// Sets up the buttons of the page "CommonStat".
    virtual void SetupButtons() = 0;
};
