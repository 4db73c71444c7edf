#pragma once
#include "engine/Engine.h"

/// Holds the tips that are shown while the game loads.
class AdviceManager : public engine::Component {
public:
    /// A random tip in the player's language, and not the last one again.
    std::string GetRandomAdvice();

private:
    std::vector<int> _advices;  // the numbers in the tips' localization keys
    int _last = 0;
};
