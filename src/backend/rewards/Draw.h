#pragma once
#include <cstdint>
#include <random>
#include <vector>

#include "backend/Call.h"
#include "backend/rewards/RewardDay.h"

namespace backend {

/// Random choices that are always the same for one player, reward day and purpose.
class Draw {
public:
    Draw(Call& call, std::int64_t purpose)
        : _seed{call.Player().playerId, RewardState(call)["day"].IntegerOr(0), purpose}, _numbers(_seed) {}

    /// The list must not be empty.
    const engine::Json& OneOf(const std::vector<engine::Json>& choices) { return choices[_numbers() % choices.size()]; }

private:
    std::seed_seq _seed;
    std::mt19937 _numbers;
};

}  // namespace backend
