#include "backend/battle/RoomStays.h"

#include <algorithm>
#include <ranges>

namespace backend {

namespace {
/// A battle is reported at the latest when its player is in the next one. His squad has a room of its own between them.
constexpr std::size_t KEPT_STAYS = 4;
/// Who comes back after a longer absence has left the battle.
constexpr std::int64_t LONGEST_ABSENCE = 60;
}  // namespace

/// Null if he was not there, or long ago.
auto* RoomStays::Find(this auto& self, const std::string& room, std::int64_t playerId) {
    const auto stays = self._stays.find(playerId);
    if (stays == self._stays.end()) return decltype(&stays->second.front())(nullptr);
    const auto stay = std::ranges::find(stays->second, room, &Stay::room);
    return stay == stays->second.end() ? nullptr : &*stay;
}

void RoomStays::Enter(std::int64_t playerId, const std::string& roomId, std::int64_t now) {
    const std::lock_guard lock(_mutex);
    const std::string room = _run + roomId;
    Stays& stays = _stays[playerId];
    Stay stay{.room = room, .from = now};
    if (const Stay* former = Find(room, playerId)) {
        const bool isBack = now - former->until.value_or(now) <= LONGEST_ABSENCE;
        if (isBack) stay = *former;
        stay.until.reset();
        std::erase_if(stays, [&](const Stay& each) { return each.room == room; });
    }
    stays.push_back(stay);
    const auto oldest = std::ranges::find_if(stays, [](const Stay& each) { return each.until.has_value(); });
    if (stays.size() > KEPT_STAYS && oldest != stays.end()) stays.erase(oldest);

    std::vector<std::int64_t>& present = _present[room];
    if (std::ranges::count(present, playerId) == 0) present.push_back(playerId);
    if (present.size() < 2) return;
    for (const std::int64_t each : present)
        if (Stay* met = Find(room, each)) met->hasMetOthers = true;
}

void RoomStays::Leave(std::int64_t playerId, const std::string& roomId, std::int64_t now) {
    const std::lock_guard lock(_mutex);
    const std::string room = _run + roomId;
    if (Stay* stay = Find(room, playerId)) stay->until = now;
    const auto present = _present.find(room);
    if (present == _present.end()) return;
    std::erase(present->second, playerId);
    if (present->second.empty()) _present.erase(present);
}

void RoomStays::NotePot(std::int64_t playerId, const std::string& roomId, std::int64_t gold) {
    const std::lock_guard lock(_mutex);
    if (Stay* stay = Find(_run + roomId, playerId)) stay->potGold += gold;
}

std::string RoomStays::LastRoomOf(std::int64_t playerId) const {
    const std::lock_guard lock(_mutex);
    const auto stays = _stays.find(playerId);
    return stays == _stays.end() ? "" : stays->second.back().room;
}

std::optional<std::int64_t> RoomStays::LastTimeOf(std::int64_t playerId, std::int64_t now) const {
    const std::lock_guard lock(_mutex);
    const auto stays = _stays.find(playerId);
    if (stays == _stays.end()) return {};
    const auto lastTimeIn = [&](const Stay& stay) { return stay.until.value_or(now); };
    return std::ranges::max(stays->second | std::views::transform(lastTimeIn));
}

double RoomStays::SecondsIn(const std::string& room, std::int64_t playerId, std::int64_t since,
                            std::int64_t now) const {
    const std::lock_guard lock(_mutex);
    const Stay* stay = Find(room, playerId);
    return stay ? double(std::max<std::int64_t>(stay->until.value_or(now) - std::max(stay->from, since), 0)) : 0;
}

bool RoomStays::IsIn(const std::string& room, std::int64_t playerId) const {
    const std::lock_guard lock(_mutex);
    const Stay* stay = Find(room, playerId);
    return stay && !stay->until;
}

bool RoomStays::HasMetOthers(const std::string& room, std::int64_t playerId) const {
    const std::lock_guard lock(_mutex);
    const Stay* stay = Find(room, playerId);
    return stay && stay->hasMetOthers;
}

bool RoomStays::TakePot(const std::string& room, std::int64_t playerId, std::int64_t gold) {
    const std::lock_guard lock(_mutex);
    Stay* stay = Find(room, playerId);
    if (!stay || stay->potGold < gold) return false;
    stay->potGold -= gold;
    return true;
}

}  // namespace backend
