#pragma once
#include "engine/Engine.h"
#include "game/common/status/IStatusSource.h"

/// Counts what happens on the proving ground, for the step `--read`. It sits on the walker.
class YardScore final : public engine::Component, public IStatusSource {
public:
    std::vector<std::string> StatusLines() const override;

    int steps = 0, puddles = 0, hits = 0, arrivals = 0;
};
