#pragma once
#include "engine/Engine.h"

/// A point of the start-up that a headless run or a test can wait for.
struct StartupStage {
    std::string_view name;
    bool (*isReached)(const engine::Container& services);
};

/// In the order in which they are reached.
std::span<const StartupStage> StartupStages();
const StartupStage* FindStartupStage(std::string_view name);
