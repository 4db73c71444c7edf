#pragma once
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

#include "engine/data/Json.h"
#include "engine/storage/Files.h"

namespace platform {

/// Appends objects to a file, one a line, on a thread of its own. A full file becomes the older of two, so that both
/// together take at most 2 MB.
class JsonLines {
public:
    /// At most `mostWaiting` objects wait to be written; further ones are dropped.
    explicit JsonLines(engine::Path file, std::size_t mostWaiting = 1000);
    /// Writes what is still waiting, as the destructor does. Nothing can be appended after that.
    void Finish() { _writer = {}; }

    void Append(engine::Json object) {
        Append([object = std::move(object)] { return object; });
    }
    /// The object is made on the writer's thread.
    void Append(std::function<engine::Json()> make);

private:
    void Work(const std::stop_token& stop);
    void Write(const engine::Json& object) const;

    engine::Path _file;
    std::size_t _mostWaiting;
    std::mutex _mutex;
    std::condition_variable_any _hasObjects;
    std::deque<std::function<engine::Json()>> _waiting;
    std::jthread _writer;
};

}  // namespace platform
