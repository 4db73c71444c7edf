#include "engine/async/UnderWay.h"

#include <condition_variable>
#include <mutex>
#include <set>

namespace engine {

namespace {
std::mutex mutex;
std::condition_variable hasChanged;
int underWay = 0;
std::multiset<Date> excuses;

bool IsAllExcused() { return underWay <= std::distance(excuses.upper_bound(Now()), excuses.end()); }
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
    hasChanged.wait_for(lock, std::chrono::duration<double>(seconds), IsAllExcused);
}

Excused::Excused(Date until) : _until(until) {
    std::lock_guard lock(mutex);
    excuses.insert(until);
    hasChanged.notify_all();
}

Excused::~Excused() {
    std::lock_guard lock(mutex);
    excuses.erase(excuses.find(_until));
}

}  // namespace engine
