#include "game/features/hangar/leaderboards/climb/ScoresAnimationManager.h"

#include "game/common/data/JsonPrefs.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ScoreMessages.h"
#include "game/features/hangar/leaderboards/ScoresController.h"
#include "game/features/hangar/leaderboards/climb/ScoresAnimationController.h"
#include "game/features/hangar/leaderboards/pages/FriendsScoresPage.h"
#include "game/features/hangar/leaderboards/pages/ScoresItem.h"
#include "game/features/hangar/lobby/HangarState.h"
#include "game/features/social/friends/FriendsManager.h"
#include "game/features/sound/VoiceEventKey.h"
#include "game/state/profile/BattleStatistics.h"
#include "game/state/profile/ProfileInfo.h"

COMPONENT(Novaru::Scores::Animation::ScoresAnimationManager, _windowsPrefab, _windowsAnchorPoint, _debug);

namespace Novaru::Scores::Animation {

using namespace Global::Messages;
using engine::On;

namespace {
LeaderboardItem ItemOf(const ScoresItem& row) {
    const auto* scored = dynamic_cast<const ICanHazScore*>(&row);
    return {row.Place(), scored ? scored->Score().value_or(0) : 0};
}

const ScoresItem* OwnRowAmongFriends() {
    return ScoresController::Instance ? ScoresController::Instance->FriendsScores().HighlightedItem() : nullptr;
}

/// Whether the row with this id is the last of the list.
bool IsLast(const engine::Json& rows, int id) {
    const auto& items = rows.Items();
    const auto own =
        std::ranges::find(items, id, [](const engine::Json& row) { return JsonPrefs(row).ValueInt("id"); });
    return items.empty() || items.end() - own == 1;
}

float RelativeClimb(const LeaderboardDelta& delta) {
    return float(delta.PlaceDelta()) / float(delta.oldLeaderboardItem.place);
}
}  // namespace

engine::PerRun<ScoresAnimationManager::Snapshots> ScoresAnimationManager::_snapshots;

void ScoresAnimationManager::OnWake() {
    Instance = this;
    _messageBrokerGlobal->Receive<ScoresHighlightedItemsReadyMessage>().Subscribe(
        On<&ScoresAnimationManager::OnScoresHighlightedItemsReady>(this));
    _messageBrokerGlobal->Receive<FriendsScoresHighlightedItemsReadyMessage>().Subscribe(
        On<&ScoresAnimationManager::OnFriendsScoresHighlightedItemsReady>(this));
}

// ---- the places that were last seen

ScoresAnimationManager::Snapshots& ScoresAnimationManager::OwnSnapshots() const {
    if (_snapshots->profileId != _profileInfo->profileId) *_snapshots = {_profileInfo->profileId, {}, {}};
    return *_snapshots;
}

void ScoresAnimationManager::SaveOldLeaderboardItems() {
    SaveOldLeaderboardItemByAreaByTime();
    SaveOldFriendsLeaderboardItem();
}

void ScoresAnimationManager::SaveOldLeaderboardItemByAreaByTime() {
    if (!ScoresController::Instance) return;
    auto& items = OwnSnapshots().oldLeaderboardItemByAreaByTime;
    items.clear();
    for (const auto& [period, ownRows] : ScoresController::Instance->HighlightedItemByAreaByTime())
        for (const auto& [area, row] : ownRows)
            if (row) items[{period, area}] = ItemOf(*row);
}

void ScoresAnimationManager::SaveOldFriendsLeaderboardItem() {
    if (const ScoresItem* row = OwnRowAmongFriends()) OwnSnapshots().oldFriendsLeaderboardItem = ItemOf(*row);
}

// ---- which climb

void ScoresAnimationManager::OnScoresHighlightedItemsReady() {
    _scoresHighlightedItemsReady = true;
    if (IsOnlySaving()) SaveOldLeaderboardItemByAreaByTime();
    else CheckBothReady();
}

void ScoresAnimationManager::OnFriendsScoresHighlightedItemsReady() {
    _friendsScoresHighlightedItemReady = true;
    if (IsOnlySaving()) SaveOldFriendsLeaderboardItem();
    else CheckBothReady();
}

/// The run's first hangar has nothing to compare with, and no hangar shows more than one climb.
bool ScoresAnimationManager::IsOnlySaving() const { return *HangarState::FirstEnter || _deltaToShow; }

void ScoresAnimationManager::CheckBothReady() {
    if (!_scoresHighlightedItemsReady || !_friendsScoresHighlightedItemReady || !ScoresController::Instance) return;
    const Deltas deltas = LeaderboardDeltas();
    SaveOldLeaderboardItems();

    const engine::Json &stats = *ScoresController::ScoresData, &friends = FriendsManager::Instance->FriendsScoresData();
    for (const LeaderboardDelta& delta : GetDeltasToShow(deltas, stats, friends)) {
        if (_debug) engine::LogError("{}", delta.ToString());
        if (!_deltaToShow && CheckScoresDataForDelta(delta, stats, friends)) _deltaToShow = delta;
    }
    if (_deltaToShow) QueueWindow();
}

ScoresAnimationManager::Deltas ScoresAnimationManager::LeaderboardDeltas() const {
    const Snapshots& old = OwnSnapshots();
    Deltas deltas;
    for (const auto& [period, ownRows] : ScoresController::Instance->HighlightedItemByAreaByTime()) {
        for (const auto& [area, row] : ownRows) {
            const auto seen = old.oldLeaderboardItemByAreaByTime.find({period, area});
            if (row && seen != old.oldLeaderboardItemByAreaByTime.end())
                deltas.push_back({period, area, seen->second, ItemOf(*row)});
        }
    }
    if (const ScoresItem* row = OwnRowAmongFriends(); row && old.oldFriendsLeaderboardItem)
        deltas.push_back({"", "friends", *old.oldFriendsLeaderboardItem, ItemOf(*row)});
    // As a week begins, all are level without points, and nobody has climbed.
    std::erase_if(deltas, [](const LeaderboardDelta& delta) {
        return delta.PlaceDelta() < 1 || delta.newLeaderboardItem.score == 0;
    });
    return deltas;
}

ScoresAnimationManager::Deltas ScoresAnimationManager::GetDeltasToShow(const Deltas& deltas, const engine::Json& stats,
                                                                       const engine::Json& friends) const {
    std::map<std::pair<Animation, float>, LeaderboardDelta> ranked;
    for (LeaderboardDelta delta : deltas) {
        const bool isClans = delta.area == ScoresController::CLANS;
        if (isClans && !_profileInfo->Clan()) continue;
        const int ownId = isClans ? _profileInfo->Clan()->Id : _profileInfo->profileId;
        const Animation animation =
            IsLast(delta.RowsIn(stats, friends), ownId) ? Animation::TransitionNumbers : Animation::ChangePlace;
        delta.animation = animation;
        ranked.insert_or_assign({animation, -RelativeClimb(delta)}, delta);
    }

    Deltas ordered;
    for (const auto& [rank, delta] : ranked) ordered.push_back(delta);
    const auto page = ScoresController::Instance->GetPreferredScoresPage();
    const auto preferred = std::ranges::find_if(ordered, [&](const LeaderboardDelta& delta) {
        return delta.time == page.keyTime && delta.area == page.keyPlace;
    });
    if (preferred != ordered.end()) std::rotate(ordered.begin(), preferred, preferred + 1);
    return ordered;
}

bool ScoresAnimationManager::CheckScoresDataForDelta(const LeaderboardDelta& delta, const engine::Json& stats,
                                                     const engine::Json& friends) {
    return delta.animation != Animation::ChangePlace || delta.RowsIn(stats, friends).Items().size() >= 2;
}

// ---- the window

void ScoresAnimationManager::QueueWindow() const {
    const std::int64_t* connectionFailed = BattleStatistics::BattleStats->Find("ConnectionFailed");
    if (connectionFailed && *connectionFailed == 1) return;
    const auto voice =
        _profileInfo->IsPlayerVIP() ? VoiceEventKey::LeaderBoardWindowVIP : VoiceEventKey::LeaderBoardWindow;
    GUIPager::EnqueuePage(PAGE, {.ShowBlackAlphaLayer = true, .VoiceEventId = int(voice)});
}

void ScoresAnimationManager::Activated() {
    if (!_deltaToShow) return;
    Init();
    Show();
}

void ScoresAnimationManager::Init() {
    if (!_scoresAnimationController)
        _scoresAnimationController = _windowsPrefab.CopyTo(*_windowsAnchorPoint).Get<ScoresAnimationController>();
    _scoresAnimationController->Owner().SetActive(false);  // which also ends its routines
}

void ScoresAnimationManager::Show() {
    ScoresAnimationController& window = *_scoresAnimationController;
    if (!window.Init(*ScoresController::ScoresData, FriendsManager::Instance->FriendsScoresData(), *_deltaToShow))
        return GUIPager::ToMainMenu();
    window.Owner().SetActive(true);
    window.Show();
}

}  // namespace Novaru::Scores::Animation
