/*
 * Keeps the profile's savedAchievements, a map from an achievement's name to whether the games
 * service has confirmed it, in step with what the player has earned. When the hangar starts,
 * unknown and unearned names are removed, newly earned ones are added as unconfirmed, and the
 * profile is saved. If the player is signed in, the service's own list is then loaded, its
 * confirmations are copied into the map, and whatever is still unconfirmed is reported. Web builds
 * instead post an achievement at the moment it is added.
 */
#include "game/features/hangar/achievements/Achievments.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/ScoreMessages.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/common/identity/SocialSettings.h"
#include "game/common/localization/Localizer.h"
#include "game/common/logging/Log.h"
#include "game/features/hangar/achievements/AchievementTables.h"
#include "game/features/hangar/achievements/GPGSWrapper.h"
#include "game/features/report/BattleStatisticsManager.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/ProfileInfo.h"
#include "platform/Build.h"

using namespace AchievementsIds;
using namespace Novaru::Global::Messages;
using engine::LogInfo;
using engine::NameOf;
using engine::On;
using Novaru::Core::Analysis::Log;
using platform::GamesService;

COMPONENT(Achievments);

// Each ladder lists the hardest step first, but Climb tests each step by itself, so 4 kills in a
// row earn all three of these.
const Achievments::Ladder Achievments::KILLS_IN_A_ROW{{{Id::Terminator, 4}, {Id::Killer, 3}, {Id::Shredder, 2}}};
// In hours, the steps are 100, 10 and 1.
const Achievments::Ladder Achievments::PLAYED_SECONDS{
    {{Id::Colonel, 360'000}, {Id::Sergeant, 36'000}, {Id::Ordinary, 3600}}};
const Achievments::Ladder Achievments::DAYS_IN_A_ROW{{{Id::Fans, 50}, {Id::Admirer, 30}, {Id::Gambler, 10}}};

namespace {

// The achievement for a level has that level's number.
constexpr int FIRST_LEVEL = int(Id::ReachedLevel2), LAST_LEVEL = int(Id::ReachedLevel36);
constexpr double COMPLETED_PERCENT = 100;

bool HasLocalUser() { return GamesService::Current && GamesService::Current->HasLocalUser(); }

// A statistic that was never recorded counts as zero.
std::int64_t CountOf(const BattleStatistics::Statistics& statistics, std::string_view key) {
    const std::int64_t* count = statistics.Find(key);
    return count ? *count : 0;
}

}  // namespace

void Achievments::OnWake() {
    Instance = this;
    LogInfo("Cur play service is {0}", NameOf(CurrentPlayService()));
    // Without a service the component does not subscribe, so no hangar message reaches it before
    // OnStart destroys it.
    if (CurrentPlayService() == PlayServiceType::Disabled) return;
    // The tables must be ready before the hangar message, whose handler leads to lookups in them.
    Init();
    _messageBrokerGlobal->Receive<AfterHangarInitMessage>().Subscribe(On<&Achievments::OnHangarStarted>(this));
}

void Achievments::OnStart() {
    if (CurrentPlayService() != PlayServiceType::Disabled) return;
    _messageBrokerGlobal->Publish(GameCenterDisabledMessage{});
    Destroy();
}

void Achievments::OnHangarStarted() {
    // This removal is not saved by itself; the SaveToServer at the end of the next call stores it
    // too.
    CheckForDeadAchievementIds();
    CheckForCompletedAchievements();
    if (!IsSignedIn()) return;
    AuthenticateIfNeeded({});
    GPGSWrapper::LogBalanceChange(_profileInfo->Silver(), _profileInfo->Gold());
}

// ---- the games service

bool Achievments::IsSignedIn() { return HasLocalUser() && GamesService::Current->IsSignedIn(); }

// The callback gets true if the player is signed in, and false if there is no local user or from
// the second failed try on. It is not called in debug builds, in the Amazon build, before the
// battle tutorial is completed, or on the first failed try, so callers must not count on an
// answer.
void Achievments::AuthenticateIfNeeded(const engine::Callback<bool>& callback) {
    if (platform::Build().isDebug)
        return LogInfo("The games service's sign-in is disabled in development builds: it needs the release key");
    if (GameData::IsGame(GameData::Game::AmazonBuild) || !_profileInfo->IsBattleTutorialCompleted()) return;
    if (!HasLocalUser()) {
        Log::Error("Achievements are disabled: there is no local user");
        callback(false);
    } else if (IsSignedIn()) {
        LogInfo("The user is signed in; loading the achievements");
        OnSuccessfullAuthentication();
        callback(true);
    } else if (!std::exchange(*_isSecondTryToAuthenticate, true)) {
        // The exchange has just set the flag, which is static and so shared by all callers: the
        // next failed try takes the last branch.
        LogInfo("The user is not signed in; a sign-in is to be tried");
    } else {
        Log::Error("Cant authenticate user! Continue without gpgs!");
        callback(false);
    }
}

void Achievments::OnSuccessfullAuthentication() {
    LogInfo("Achievments.OnSuccessfullAuthentication()");
    const std::string leaderboard = GetLeaderboardId();
    // The leaderboard id is captured by value, because the result may arrive after this method has
    // returned.
    const auto log = [leaderboard](bool isSuccess) {
        LogInfo("Reporting Scores to leaderboard {0}. Result: {1}", leaderboard, isSuccess);
    };
    GamesService::Current->ReportScore(_profileInfo->Experience(), leaderboard, On(log));
    GamesService::Current->LoadAchievements(On<&Achievments::OnAchievementsLoaded>(this));
}

void Achievments::OnAchievementsLoaded(const std::vector<GamesService::Achievement>& loaded) {
    std::string report = fmt::format("Got {} achievements from {}\n", loaded.size(), NameOf(CurrentPlayService()));
    for (const auto& [storeId, percent, isCompleted, date] : loaded) {
        report += fmt::format("\t{} {} {} {}\n", storeId, percent, isCompleted, date);
        const auto id = GetAchievementIdFromStoreId(storeId);
        // Only achievements that the profile already holds are updated; one that only the service
        // knows is not added. The service's flag replaces the saved one, so an entry it calls
        // incomplete becomes unconfirmed and is reported again below.
        if (id && _profileInfo->savedAchievements.Has(NameOf(*id)))
            _profileInfo->savedAchievements.Set(std::string(NameOf(*id)), isCompleted);
    }
    engine::LogLine(report);
    ReportAllAchievements();
}

void Achievments::ReportAllAchievements() {
    const engine::Json saved = _profileInfo->savedAchievements;
    LogInfo("ReportAllAchievments(): savedAchievements.Count = {0}", saved.Size());
    for (const auto& [name, isConfirmed] : saved.Members())
        if (!isConfirmed.BoolOr(false)) ReportAchievement(name);
}

// Goes from the name to the enum value through the table, and from there to the store id in the
// JSON. A name that the table lacks is logged by the lookup and skipped.
void Achievments::ReportAchievement(const std::string& name) {
    const auto id = GetAchieveIdFromEnumString(name);
    if (!id) return;
    const std::string storeId = GetAchievementIdFromDataDic(*id);
    LogInfo("Start to report achievement {0}, storeCode = {1}", name, storeId);
    const auto log = [name](bool isSuccess) {
        if (GameData::IsHangarScene()) LogInfo("ReportAchievement {0}. Result: {1}", name, isSuccess);
    };
    // Achievements have no partial progress here: one is reported only once earned, and then as
    // complete.
    GamesService::Current->ReportProgress(storeId, COMPLETED_PERCENT, On(log));
}

void Achievments::ReportAchievementWeb(const std::string& name) {
    LogInfo("Start to reportAchievement {0}", name);
    const auto id = engine::FromName<Id>(name);
    // Level achievements are numbered up to LAST_LEVEL, so this comparison leaves them out; the
    // others must keep higher numbers.
    if (!id || int(*id) <= LAST_LEVEL) return;
    const std::string product(NameOf(GameData::ClearGameFlags(GameData::CurrentGame())));
    // The text key is built from the name: Survivor gives "textSurvivorPost".
    SocialSettings::GetSocialService().PostAchievement(*id,
                                                       Localizer::Instance->GetText("text" + name + "Post", product));
}

// ---- its screens

void Achievments::ShowMyAchievments() {
    if (!BeginShowing("achievements")) return;
    ShowWhenSignedIn(&GamesService::ShowAchievementsUI, "Cant ShowMyAchievments! Auth failed!");
}

void Achievments::ShowMyLeaderboard() {
    if (!BeginShowing("leaderboard")) return;
    LogInfo("Show LEADERBOARD id = {0}, authorized = {1}!", GetLeaderboardId(), IsSignedIn());
    ShowWhenSignedIn(&GamesService::ShowLeaderboardUI, "Cant ShowLeaderboardUI! Auth failed!");
}

// The click sound plays even if the screen cannot be shown. A true result means that
// GamesService::Current is set, on which ShowWhenSignedIn relies.
bool Achievments::BeginShowing(std::string_view screen) const {
    _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::Common});
    if (!HasLocalUser()) Log::Error(fmt::format("The {} cannot be shown: there is no local user", screen));
    return HasLocalUser();
}

// Takes the screen as a pointer to a GamesService method, so that both screens share the sign-in
// path. If AuthenticateIfNeeded does not call back, neither the screen nor the failure line
// appears.
void Achievments::ShowWhenSignedIn(void (GamesService::*show)(), std::string failure) {
    const auto proceed = [show, failure = std::move(failure)](bool isSignedIn) {
        if (isSignedIn) std::invoke(show, *GamesService::Current);
        else engine::LogLine(failure);
    };
    if (IsSignedIn()) proceed(true);
    else AuthenticateIfNeeded(On(proceed));
}

// ---- what the player has earned

void Achievments::CheckForCompletedAchievements() {
    const auto& totals = BattleStatistics::OverallBattleStats();
    // Removal comes before the checks, so that they add to a cleaned list; the single save at the
    // end covers both.
    DeleteUnearnedAchievements();
    // The survivor check reads the statistics in BattleStats, not the totals, and runs only if
    // they record one proper end.
    if (CountOf(*BattleStatistics::BattleStats, "ProperEndBattle") == 1) CheckSurvivorAchievment();
    CheckKillsInARowAchievment(CountOf(totals, "MaxKillsInARow"));
    CheckTimeAchievment(CountOf(totals, "TotalPlayedTime"));
    CheckDaysInARowAchievment(_profileInfo->daysInARow);
    CheckReachedLevelAchievement();
    _profileInfo->SaveToServer();
}

void Achievments::AddAchievment(Id id) {
    const std::string name(NameOf(id));
    // An existing entry is left alone, as setting it to false would lose the service's
    // confirmation and, on the web, post the achievement again.
    if (_profileInfo->savedAchievements.Has(name)) return;
    _profileInfo->savedAchievements.Set(name, false);
    if (CurrentPlayService() == PlayServiceType::SocialNetworks && SocialSettings::IsLoggedIn())
        ReportAchievementWeb(name);
}

void Achievments::CheckSurvivorAchievment() {
    if (*BattleStatisticsManager::isRoomFull && CountOf(*BattleStatistics::BattleStats, "Deaths") == 0)
        AddAchievment(Id::Survivor);
}

void Achievments::CheckReachedLevelAchievement() {
    if (_profileInfo->Level() > LAST_LEVEL) return;
    // All levels up to the current one are added, not just the newest: level 5 gives the
    // achievements for 2, 3, 4 and 5. Those already saved are skipped by AddAchievment.
    for (int level = FIRST_LEVEL; level <= _profileInfo->Level(); ++level) AddAchievment(Id(level));
}

void Achievments::Climb(const Ladder& ladder, std::int64_t count) {
    // There is no early exit, so lower steps are added too: 36,000 seconds add Sergeant and
    // Ordinary, but not Colonel.
    for (const Step& step : ladder)
        if (count >= step.least) AddAchievment(step.id);
}

void Achievments::DeleteUnearnedAchievements() {
    engine::Json& saved = _profileInfo->savedAchievements;
    // At level 5 this removes the achievements for 6 to 36. The max keeps the loop from starting
    // below the first level that has one.
    for (int level = std::max(FIRST_LEVEL, _profileInfo->Level() + 1); level <= LAST_LEVEL; ++level)
        saved.Remove(NameOf(Id(level)));
    // A total that is absent removes nothing, unlike one that is present and too low.
    // DAYS_IN_A_ROW is not in this list, so its achievements stay when the streak ends.
    for (const auto& [key, ladder] : {std::pair{"TotalPlayedTime", PLAYED_SECONDS}, {"MaxKillsInARow", KILLS_IN_A_ROW}})
        if (const std::int64_t* count = BattleStatistics::OverallBattleStats().Find(key))
            for (const Step& step : ladder)
                if (*count < step.least) saved.Remove(NameOf(step.id));
}

void Achievments::CheckForDeadAchievementIds() {
    // The loop walks an object of its own, because Remove changes the profile's.
    const engine::Json saved = _profileInfo->savedAchievements;
    for (const auto& [name, isConfirmed] : saved.Members())
        if (!engine::FromName<Id>(name)) _profileInfo->savedAchievements.Remove(name);
}
