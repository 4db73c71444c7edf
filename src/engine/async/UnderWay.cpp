#include "engine/async/UnderWay.h"

#include <chrono>
#include <condition_variable>
#include <mutex>

namespace engine {

namespace {
std::mutex mutex;
std::condition_variable hasChanged;
int count = 0;

void Count(int weight) {
    if (weight == 0) return;
    std::lock_guard lock(mutex);
    count += weight;
    hasChanged.notify_all();
}
}  // namespace

UnderWay::UnderWay(int weight) : _weight(weight) { Count(_weight); }

UnderWay::~UnderWay() { Count(-_weight); }

void UnderWay::WaitForAll(double seconds) {
    std::unique_lock lock(mutex);
    hasChanged.wait_for(lock, std::chrono::duration<double>(seconds), [] { return count <= 0; });
}

}  // namespace engine
