/*
 * Computes a kit's sale window in whole seconds of the server's clock, and its prefab name from
 * its id.
 */
#include "game/features/hangar/bank/kits/models/AbstractKit.h"

#include "game/common/data/JsonPrefs.h"
#include "game/state/config/ServerClock.h"

namespace BankKits {

static double Now() { return ServerClock::CorrectedCurrentTimeStamp().seconds; }

/// Keeps a time from outside so small that sums and differences cannot overflow.
static std::int64_t Bounded(std::int64_t seconds) {
    // Two such values add up to 2^53 at most, far within 64 bits.
    constexpr std::int64_t LONGEST = std::int64_t(1) << 52;
    return std::clamp(seconds, -LONGEST, LONGEST);
}

std::int64_t AbstractKit::SecondsLeft() const { return std::max<std::int64_t>(0, _availableTo - std::int64_t(Now())); }

// Takes the part between the first two dots, so "novaru.vip_kit.2" also gives "vip_kit".
std::string AbstractKit::PrefabName() const {
    const std::size_t dot = _itemId.find('.');
    if (dot == std::string::npos) return {};
    const std::string rest = _itemId.substr(dot + 1);
    return rest.substr(0, rest.find('.'));
}

// The current id is the default, so a record without one changes nothing.
void AbstractKit::UpdateInfo(const engine::Json& record) { _itemId = JsonPrefs(record).ValueString("itemId", _itemId); }

void AbstractKit::SetWindow(std::int64_t from, std::int64_t to) {
    _availableFrom = Bounded(from);
    _availableTo = Bounded(to);
    // Negative if the sale ends before it starts.
    _duration = _availableTo - _availableFrom;
}

void AbstractKit::BeginSaleNow(std::int64_t duration) {
    const auto now = std::int64_t(Now());
    SetWindow(now, now + Bounded(duration));
}

}  // namespace BankKits
