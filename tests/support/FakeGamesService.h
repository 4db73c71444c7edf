/*
 * Answers each request within the call itself, so a caller's callback runs before the method
 * returns. Whatever is reported stays in public maps and lists for the test to read.
 */
#pragma once
#include "platform/GamesService.h"

/// A games service that answers at once. Binding one switches the achievements on.
struct FakeGamesService : platform::GamesService {
    bool HasLocalUser() const override { return true; }
    bool IsSignedIn() const override { return isSignedIn; }
    void ReportScore(std::int64_t score, const std::string& leaderboardId, engine::Callback<bool> onResult) override {
        // The latest score replaces the one before, even if it is lower.
        scores[leaderboardId] = score;
        onResult(true);
    }
    // Hands over what the test has put into known; reported progress does not change that list.
    void LoadAchievements(engine::Callback<const std::vector<Achievement>&> onLoaded) override { onLoaded(known); }
    void ReportProgress(const std::string& achievementId, double percent, engine::Callback<bool> onResult) override {
        progress[achievementId] = percent;
        onResult(true);
    }
    // Amounts add up from 0: 2 and then 3 leave 5.
    void IncrementEvent(const std::string& eventId, std::int64_t amount) override { events[eventId] += amount; }
    void ShowAchievementsUI() override { shown.emplace_back("achievements"); }
    void ShowLeaderboardUI() override { shown.emplace_back("leaderboard"); }

    bool isSignedIn = true;
    std::vector<Achievement> known;
    std::map<std::string, double> progress;
    std::map<std::string, std::int64_t> scores, events;
    std::vector<std::string> shown;
};
