/*
 * Reads the two teams' scores from a room property, writes them back in the same layout, and adds
 * each unit's gain to its team.
 */
#include "game/features/battle/core/TeamScores.h"

#include "game/features/report/PlayerStat.h"

namespace {
constexpr int HIGHEST_SCORE = 1'000'000'000;
}

std::optional<TeamScores> TeamScores::From(const realtime::Value& value) {
    const auto* array = value.As<realtime::Array>();
    // Two totals and then pairs, so the size is even and at least 2.
    if (!array || array->size() < 2 || array->size() % 2 != 0) return std::nullopt;
    std::vector<int> numbers;
    for (const realtime::Value& element : *array) {
        const int* number = element.As<int>();
        if (!number || *number < 0 || *number > HIGHEST_SCORE) return std::nullopt;
        numbers.push_back(*number);
    }

    TeamScores scores;
    scores._totals = {numbers[0], numbers[1]};
    for (std::size_t unit = 2; unit < numbers.size(); unit += 2) scores._counted[numbers[unit]] = numbers[unit + 1];
    return scores;
}

realtime::Value TeamScores::ToValue() const {
    realtime::Array numbers{_totals[0], _totals[1]};
    for (const auto& [playerId, score] : _counted) {
        numbers.emplace_back(playerId);
        numbers.emplace_back(score);
    }
    return numbers;
}

void TeamScores::Count(const PlayerStat& row) {
    int& counted = _counted[row.playerId];
    const int score = std::clamp(row.score, counted, HIGHEST_SCORE);
    int& total = _totals.at(row.teamId);
    // With 30 counted and a total of 100, a score of 50 gives 120; a late 20 was raised to 30 and
    // adds nothing. The sum before the limit stays within 2,000,000,000, which fits an int.
    total = std::min(total + score - std::exchange(counted, score), HIGHEST_SCORE);
}
