#include "platform/JsonLines.h"

#include <fstream>

namespace platform {

namespace {
constexpr std::uintmax_t LARGEST_FILE = 1 << 20;
}

JsonLines::JsonLines(engine::Path file, std::size_t mostWaiting)
    : _file(std::move(file)), _mostWaiting(mostWaiting), _writer([this](const std::stop_token& stop) { Work(stop); }) {}

void JsonLines::Append(std::function<engine::Json()> make) {
    const std::lock_guard lock(_mutex);
    if (_waiting.size() < _mostWaiting) _waiting.push_back(std::move(make));
    _hasObjects.notify_one();
}

void JsonLines::Work(const std::stop_token& stop) {
    std::unique_lock lock(_mutex);
    while (_hasObjects.wait(lock, stop, [this] { return !_waiting.empty(); })) {
        const auto make = std::move(_waiting.front());
        _waiting.pop_front();
        lock.unlock();
        Write(make());
        lock.lock();
    }
}

/// A disk that refuses is not logged: for the crash reports, that would be the next event.
void JsonLines::Write(const engine::Json& object) const {
    std::error_code error;
    if (std::filesystem::file_size(_file, error) > LARGEST_FILE && !error)
        std::filesystem::rename(_file, engine::Path(_file) += ".old", error);
    std::ofstream(_file, std::ios::app) << object.ToText() << '\n';
}

}  // namespace platform
