#pragma once
#include "engine/Engine.h"
#include "game/common/identity/IPlayerActivity.h"

class ProfileInfo;

namespace NV {

/// Stores when each player was last active, according to the server's answers, and derives who is online.
class PlayerActivity : public engine::Component, public IPlayerActivity {
public:
    /// For how many seconds after their last activity a player counts as online.
    static constexpr std::int64_t ONLINE_SECONDS = 300;

    struct PlayerActivityInfo {
        int id = 0;
        std::string nickName;
        std::int64_t timestamp = 0;
    };

    static inline engine::Ref<PlayerActivity> Instance;

    std::int64_t LastActivityTimestamp(int playerId) const override;
    void SetLastActivityTimestamp(int playerId, std::int64_t timestamp, const std::string& nickName) override;
    bool IsOnline(int playerId) const override { return SecondsLeft(playerId) > 0; }
    /// The other players who count as online, in the order in which they were seen.
    const std::vector<int>& OnlinePlayers() const { return _online; }

    /// Raised one frame after one or more players have come online.
    engine::Event<> OnlinePlayer;
    /// Raised with the ids of the players who have gone offline; OfflinePlayer follows.
    engine::Event<const std::vector<int>&> OfflinePlayers;
    engine::Event<> OfflinePlayer;

protected:
    void OnInjected() override;
    void OnFrame() override;

private:
    std::int64_t SecondsLeft(int playerId) const;
    void NoteOnline(int playerId);
    engine::Flow AnnounceOnlinePlayers();
    void ChooseCountdown();
    void DropOfflinePlayers();

    engine::Inject<ProfileInfo> _profileInfo;
    std::unordered_map<int, PlayerActivityInfo> _activity;
    std::vector<int> _online;
    std::optional<double> _countdown;  // seconds until the first of them goes offline
    bool _isCountdownStale = false;
    bool _isAnnouncementPending = false;
};

}  // namespace NV
