#pragma once
#include "engine/Engine.h"

/// What the melee button shares with the soldier.
struct PunchButton {
    /// The button's cool-down has run out; a strike clears it.
    static inline engine::PerRun<bool> IsPunchReady;
    static inline engine::PerRun<bool> IsVisible;
};
