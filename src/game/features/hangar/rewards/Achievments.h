#pragma once
#include "engine/Engine.h"

/// The player's achievements and rank in the platform's games service.
class Achievments {
public:
    virtual void ShowMyAchievments() = 0;
    virtual void ShowMyLeaderboard() = 0;

protected:
    ~Achievments() = default;
};
