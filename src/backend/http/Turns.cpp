#include "backend/http/Turns.h"

namespace backend {

Turns::Turns(int threads) {
    while (threads-- > 0) _threads.emplace_back([this](const std::stop_token& stop) { Run(stop); });
}

Turns::~Turns() {
    for (std::jthread& thread : _threads) thread.request_stop();
}

void Turns::Add(const std::string& sender, Work work) {
    const std::lock_guard lock(_mutex);
    _waiting.Add(sender, std::move(work));
    _hasWork.notify_one();
}

void Turns::Run(const std::stop_token& stop) {
    std::unique_lock lock(_mutex);
    while (_hasWork.wait(lock, stop, [this] { return !_waiting.IsEmpty(); }) && !stop.stop_requested()) {
        Work work = _waiting.TakeNext();
        lock.unlock();
        work();
        work = {};  // what it holds may take long to release
        lock.lock();
    }
}

}  // namespace backend
