#include "platform/TemporaryFolder.h"

#include <algorithm>
#include <vector>

#include "engine/runtime/Runtime.h"

namespace platform {

namespace fs = std::filesystem;

engine::Path TemporaryFolder() { return engine::Runtime::Current().DataFolder() / "temporary"; }

void TrimTemporaryFolder(std::uintmax_t mostBytes) {
    struct File {
        fs::path path;
        fs::file_time_type writtenAt;
        std::uintmax_t size;
    };
    std::vector<File> files;
    std::error_code error, ignored;
    for (fs::recursive_directory_iterator entry(TemporaryFolder(), error), end; !error && entry != end;
         entry.increment(error))
        if (entry->is_regular_file(ignored))
            files.push_back({entry->path(), entry->last_write_time(ignored), entry->file_size(ignored)});

    std::ranges::sort(files, std::greater(), &File::writtenAt);
    std::uintmax_t bytes = 0;
    for (const File& file : files) {
        bytes += file.size;
        if (bytes > mostBytes) fs::remove(file.path, ignored);
    }
}

}  // namespace platform
