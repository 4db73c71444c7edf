#include "engine/async/UnderWay.h"

#include <algorithm>
#include <condition_variable>
#include <mutex>
#include <set>

#include "engine/async/Idle.h"
#include "engine/async/Polled.h"
#include "engine/async/RealTimeHold.h"

namespace engine {

namespace {
std::mutex mutex;
std::condition_variable hasChanged;
int underWay = 0, realTimeHolds = 0, polled = 0;
std::set<const std::function<bool()>*> excuses;

/// For so many real seconds on end the clocks stand still, so that an answer comes as early in the game's time on a
/// slow machine as on a quick one. Only for what hangs for longer do they go on.
constexpr double PATIENCE = 5;
constexpr std::chrono::milliseconds LOOK_AGAIN(20);
double patience = PATIENCE;

bool IsAllExcused() {
    return underWay <= std::ranges::count_if(excuses, [](auto* isDelaying) { return (*isDelaying)(); });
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
    for (auto last = Clock::now(); polled == 0 && patience > 0 && !IsAllExcused();) {
        hasChanged.wait_for(lock, LOOK_AGAIN, IsAllExcused);
        const auto now = Clock::now();
        patience -= std::chrono::duration<double>(now - std::exchange(last, now)).count();
    }
    if (IsAllExcused()) patience = PATIENCE;
    hasChanged.wait_for(lock, std::chrono::duration<double>(seconds),
                        [] { return realTimeHolds == 0 && IsAllExcused(); });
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
    return IsAllExcused();
}

Excused::Excused(std::function<bool()> isDelaying) : _isDelaying(std::move(isDelaying)) {
    std::lock_guard lock(mutex);
    excuses.insert(&_isDelaying);
    hasChanged.notify_all();
}

Excused::~Excused() {
    std::lock_guard lock(mutex);
    excuses.erase(&_isDelaying);
}

}  // namespace engine
