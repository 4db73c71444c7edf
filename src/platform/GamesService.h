#pragma once
#include "engine/Engine.h"

namespace platform {

/// The system's service for achievements, leaderboards and events. A desktop has none.
class GamesService : public engine::Service {
public:
    /// What the service knows of one achievement.
    struct Achievement {
        std::string id;
        double percentCompleted = 0;
        bool completed = false;
        std::string lastReportedDate = {};
    };

    static inline engine::Ref<GamesService> Current;

    virtual bool HasLocalUser() const = 0;
    virtual bool IsSignedIn() const = 0;

    virtual void ReportScore(std::int64_t score, const std::string& leaderboardId, engine::Callback<bool> onResult) = 0;
    virtual void LoadAchievements(engine::Callback<const std::vector<Achievement>&> onLoaded) = 0;
    virtual void ReportProgress(const std::string& achievementId, double percent, engine::Callback<bool> onResult) = 0;
    virtual void IncrementEvent(const std::string& eventId, std::int64_t amount) = 0;
    virtual void ShowAchievementsUI() = 0;
    virtual void ShowLeaderboardUI() = 0;

protected:
    void OnInjected() override { Current = this; }
};

}  // namespace platform
