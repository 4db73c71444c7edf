#include "realtime/objects/StreamLag.h"

#include <algorithm>
#include <utility>

namespace realtime {

namespace {
/// Who sends nothing for longer has paused, which tells nothing about his line.
constexpr double LONGEST_INTERVAL = .2;
/// Updates that come closer together were held up together, and count once.
constexpr double ONE_ARRIVAL = .005;
constexpr double GROWTH = .04;      // the most that one late update adds
constexpr double SHRINKAGE = .02;   // the share that a second takes off
constexpr double LONGEST_LAG = .8;  // copies keep the updates of the last second
}  // namespace

void StreamLag::OnUpdates(double sent, double now) {
    const bool isFollowUp = sent - _lastSent < LONGEST_INTERVAL && now - _lastArrival > ONE_ARRIVAL;
    // Until now the previous update was the newest, and a copy stopped if it had reached it.
    const double needed = std::min(now - _lastSent, LONGEST_LAG);
    if (isFollowUp && needed > _needed) _needed = std::min(needed, _needed + GROWTH);
    _lastSent = sent;
    _lastArrival = now;
}

double StreamLag::At(double now) {
    const double seconds = std::max(now - std::exchange(_checkedAt, now), 0.);
    return _needed *= std::max(1 - SHRINKAGE * seconds, 0.);
}

}  // namespace realtime
