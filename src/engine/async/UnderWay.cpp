#include "engine/async/UnderWay.h"

#include <algorithm>
#include <condition_variable>
#include <mutex>
#include <set>
#include <utility>

#include "engine/async/Idle.h"
#include "engine/async/Polled.h"
#include "engine/async/RealTimeHold.h"

namespace engine {

namespace {
std::mutex mutex;
std::condition_variable hasChanged;
int underWay = 0, realTimeHolds = 0, polled = 0;
std::set<const std::function<bool()>*> delays;

/// While an operation is under way, game time stands still for up to this many real seconds, so that an answer comes at
/// the same game time on slow and on fast machines. After that, game time continues.
constexpr double PATIENCE = 60;
constexpr std::chrono::milliseconds LOOK_AGAIN(20);
double patience = PATIENCE;

/// Whether no operation is under way but those that are delayed on purpose.
bool IsNothingAwaited() {
    return underWay <= std::ranges::count_if(delays, [](auto* isDelaying) { return (*isDelaying)(); });
}
}  // namespace

UnderWay::UnderWay() {
    std::lock_guard lock(mutex);
    ++underWay;
}

UnderWay::~UnderWay() {
    if (!_isHeld) return;
    std::lock_guard lock(mutex);
    --underWay;
    hasChanged.notify_all();
}

void UnderWay::WaitForAll(double seconds) {
    using Clock = std::chrono::steady_clock;
    std::unique_lock lock(mutex);
    for (auto last = Clock::now(); polled == 0 && patience > 0 && !IsNothingAwaited();) {
        hasChanged.wait_for(lock, LOOK_AGAIN, IsNothingAwaited);
        const auto now = Clock::now();
        patience -= std::chrono::duration<double>(now - std::exchange(last, now)).count();
    }
    if (IsNothingAwaited()) patience = PATIENCE;
    hasChanged.wait_for(lock, std::chrono::duration<double>(seconds),
                        [] { return realTimeHolds == 0 && IsNothingAwaited(); });
}

RealTimeHold::RealTimeHold() {
    std::lock_guard lock(mutex);
    ++realTimeHolds;
}

RealTimeHold::~RealTimeHold() {
    std::lock_guard lock(mutex);
    --realTimeHolds;
}

Polled::Polled() {
    std::lock_guard lock(mutex);
    ++polled;
}

Polled::~Polled() {
    std::lock_guard lock(mutex);
    --polled;
}

bool IsIdle() {
    std::lock_guard lock(mutex);
    return IsNothingAwaited();
}

DelayedOnPurpose::DelayedOnPurpose(std::function<bool()> isDelaying) : _isDelaying(std::move(isDelaying)) {
    std::lock_guard lock(mutex);
    delays.insert(&_isDelaying);
    hasChanged.notify_all();
}

DelayedOnPurpose::~DelayedOnPurpose() {
    std::lock_guard lock(mutex);
    delays.erase(&_isDelaying);
}

}  // namespace engine
