#include "support/AssetWatch.h"

#include <sys/inotify.h>
#include <unistd.h>

#include "engine/storage/Resources.h"

namespace fs = std::filesystem;

AssetWatch::AssetWatch() : _events(inotify_init1(IN_NONBLOCK | IN_CLOEXEC)) {
    if (_events < 0) throw std::runtime_error("files cannot be watched");
    for (const char* folder : {"resources", "models"})
        fs::copy(engine::Resources::FindFolder() / folder, _copy.path / folder, fs::copy_options::recursive);
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(_copy.path))
        if (entry.is_directory()) inotify_add_watch(_events, entry.path().c_str(), IN_OPEN);
    engine::Resources::Current().LayOver(_copy.path);
}

AssetWatch::~AssetWatch() { close(_events); }

std::vector<std::string> AssetWatch::TakeOpened() const {
    std::vector<std::string> names;
    alignas(inotify_event) std::array<char, 4096> bytes;
    for (ssize_t size; (size = read(_events, bytes.data(), bytes.size())) > 0;) {
        for (const char* next = bytes.data(); next < bytes.data() + size;) {
            const auto* event = reinterpret_cast<const inotify_event*>(next);
            if (!(event->mask & IN_ISDIR)) names.emplace_back(event->name);
            next += sizeof(inotify_event) + event->len;
        }
    }
    return names;
}
