#pragma once
#include "game/common/exchange/Services.h"
#include "game/features/hangar/leaderboards/climb/LeaderboardDelta.h"
#include "game/ui/pages/GUIPager.h"

class ProfileInfo;

namespace Novaru::Scores::Animation {

class ScoresAnimationController;

/// Remembers the player's places from one hangar to the next, and queues the window that replays the best climb.
class ScoresAnimationManager : public engine::Component, public IQueueablePage {
public:
    using Deltas = std::vector<LeaderboardDelta>;

    static constexpr std::string_view PAGE = "ScoresAnimation";
    static inline engine::Ref<ScoresAnimationManager> Instance;

    /// The climbs since the places were last saved.
    Deltas LeaderboardDeltas() const;
    /// Gives each climb its animation, and sorts the climbs: first the one on the box's preferred page, then those in
    /// which the row overtakes others, then the rest, each group by the relative climb, greatest first.
    Deltas GetDeltasToShow(const Deltas& deltas, const engine::Json& stats, const engine::Json& friends) const;
    /// Whether the leaderboard has the rows that the climb's animation needs.
    static bool CheckScoresDataForDelta(const LeaderboardDelta& delta, const engine::Json& stats,
                                        const engine::Json& friends);
    void SaveOldLeaderboardItems();

    void BeforeActivation() override {}
    void Activated() override;

protected:
    void OnWake() override;

private:
    /// The places that the player has last seen. They are kept for the run, and cleared when the account changes.
    struct Snapshots {
        int profileId = 0;
        std::map<std::pair<std::string, std::string>, LeaderboardItem> oldLeaderboardItemByAreaByTime;
        std::optional<LeaderboardItem> oldFriendsLeaderboardItem;
    };

    Snapshots& OwnSnapshots() const;
    void SaveOldLeaderboardItemByAreaByTime();
    void SaveOldFriendsLeaderboardItem();
    void OnScoresHighlightedItemsReady();
    void OnFriendsScoresHighlightedItemsReady();
    bool IsOnlySaving() const;
    void CheckBothReady();
    void QueueWindow() const;
    void Init();
    void Show();

    static engine::PerRun<Snapshots> _snapshots;
    engine::Inject<Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Template _windowsPrefab;
    engine::Ref<engine::SceneObject> _windowsAnchorPoint;
    bool _debug = false;  // writes the climbs to the error log

    engine::Ref<ScoresAnimationController> _scoresAnimationController;
    std::optional<LeaderboardDelta> _deltaToShow;
    bool _scoresHighlightedItemsReady = false, _friendsScoresHighlightedItemReady = false;
};

}  // namespace Novaru::Scores::Animation
