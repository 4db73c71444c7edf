#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"
#include "game/common/identity/AchievementsIds.h"
#include "platform/GamesService.h"

class ProfileInfo;

/// Records the player's achievements in the profile, and reports them and the experience to the games service. If the
/// build has no such service, the component publishes that and destroys itself.
class Achievments : public engine::Component {
public:
    static inline engine::Ref<Achievments> Instance;

    static bool IsSignedIn();
    /// Checks whether the system has signed the player in, and if so loads the achievements. The first time that the
    /// player is not signed in, the callback is not called.
    void AuthenticateIfNeeded(const engine::Callback<bool>& callback);
    void ShowMyAchievments();
    void ShowMyLeaderboard();

    /// Reports the achievements that the service has not confirmed yet.
    void ReportAllAchievements();
    void ReportAchievement(const std::string& name);
    /// Posts an achievement to the player's social network, unless it is for a level.
    static void ReportAchievementWeb(const std::string& name);

    /// Brings the profile's achievements up to date, and saves it.
    void CheckForCompletedAchievements();
    void CheckForDeadAchievementIds();
    void AddAchievment(AchievementsIds::Id id);

protected:
    void OnWake() override;
    void OnStart() override;

private:
    /// An achievement, and the count that earns it.
    struct Step {
        AchievementsIds::Id id;
        std::int64_t least;
    };
    using Ladder = std::array<Step, 3>;
    static const Ladder KILLS_IN_A_ROW, PLAYED_SECONDS, DAYS_IN_A_ROW;

    void OnHangarStarted();
    void OnSuccessfullAuthentication();
    void OnAchievementsLoaded(const std::vector<platform::GamesService::Achievement>& loaded);
    bool BeginShowing(std::string_view screen) const;
    void ShowWhenSignedIn(void (platform::GamesService::*show)(), std::string failure);

    void DeleteUnearnedAchievements();
    void CheckSurvivorAchievment();
    void CheckKillsInARowAchievment(std::int64_t kills) { Climb(KILLS_IN_A_ROW, kills); }
    void CheckTimeAchievment(std::int64_t time) { Climb(PLAYED_SECONDS, time); }
    void CheckDaysInARowAchievment(int daysInARow) { Climb(DAYS_IN_A_ROW, daysInARow); }
    void CheckReachedLevelAchievement();
    void Climb(const Ladder& ladder, std::int64_t count);

    static inline engine::PerRun<bool> _isSecondTryToAuthenticate;

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProfileInfo> _profileInfo;
};
