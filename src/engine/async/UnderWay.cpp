#include "engine/async/UnderWay.h"

#include <algorithm>
#include <condition_variable>
#include <mutex>
#include <set>

#include "engine/async/Idle.h"
#include "engine/async/RealTimeHold.h"

namespace engine {

namespace {
std::mutex mutex;
std::condition_variable hasChanged;
int underWay = 0, realTimeHolds = 0;
std::set<const std::function<bool()>*> excuses;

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
    std::unique_lock lock(mutex);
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
