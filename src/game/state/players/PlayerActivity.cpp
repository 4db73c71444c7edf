#include "game/state/players/PlayerActivity.h"

#include "game/state/config/ServerClock.h"
#include "game/state/profile/ProfileInfo.h"

using NV::PlayerActivity;

COMPONENT(PlayerActivity);

/// The server's clock moves in whole seconds, so the check comes a little after the countdown's end.
static constexpr double CHECK_DELAY = 0.5;

void PlayerActivity::OnInjected() {
    Instance = this;
    Current = this;
}

std::int64_t PlayerActivity::LastActivityTimestamp(int playerId) const {
    const auto found = _activity.find(playerId);
    return found == _activity.end() ? 0 : found->second.timestamp;
}

void PlayerActivity::SetLastActivityTimestamp(int playerId, std::int64_t timestamp, const std::string& nickName) {
    if (timestamp <= LastActivityTimestamp(playerId)) return;
    _activity[playerId] = {playerId, nickName, timestamp};
    if (playerId != _profileInfo->profileId && IsOnline(playerId)) NoteOnline(playerId);
}

std::int64_t PlayerActivity::SecondsLeft(int playerId) const {
    const std::int64_t timestamp = LastActivityTimestamp(playerId);
    if (timestamp < 1) return 0;
    const auto now = std::int64_t(ServerClock::CorrectedCurrentTimeStamp().seconds);
    return std::max<std::int64_t>(timestamp - (now - ONLINE_SECONDS), 0);
}

void PlayerActivity::NoteOnline(int playerId) {
    _isCountdownStale = true;
    if (std::ranges::count(_online, playerId) > 0) return;
    _online.push_back(playerId);
    if (!std::exchange(_isAnnouncementPending, true)) AnnounceOnlinePlayers();
}

engine::Flow PlayerActivity::AnnounceOnlinePlayers() {
    co_await engine::NextFrame();
    _isAnnouncementPending = false;
    OnlinePlayer.Raise();
}

void PlayerActivity::OnFrame() {
    if (std::exchange(_isCountdownStale, false)) return ChooseCountdown();
    if (!_countdown) return;
    *_countdown -= engine::Time().delta;
    if (*_countdown < -CHECK_DELAY) DropOfflinePlayers();
}

void PlayerActivity::ChooseCountdown() {
    const auto secondsLeft = [this](int playerId) { return double(SecondsLeft(playerId)); };
    if (_online.empty()) _countdown.reset();
    else _countdown = std::ranges::min(_online | std::views::transform(secondsLeft));
}

void PlayerActivity::DropOfflinePlayers() {
    const auto isOffline = [this](int playerId) { return !IsOnline(playerId); };
    std::vector<int> gone;
    std::ranges::copy_if(_online, std::back_inserter(gone), isOffline);
    std::erase_if(_online, isOffline);
    ChooseCountdown();
    if (gone.empty()) return;
    OfflinePlayers.Raise(gone);
    OfflinePlayer.Raise();
}
