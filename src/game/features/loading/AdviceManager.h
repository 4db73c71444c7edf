#pragma once
#include "engine/Engine.h"

/// Knows what the player may be advised while the game loads.
class AdviceManager : public engine::Component {
public:
    /// In the player's language.
    std::string GetRandomAdvice() const;

private:
    std::vector<int> _advices;  // the numbers in the keys of their texts
};
