#include "engine/storage/Files.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <system_error>

namespace engine {

namespace {
struct OpenFile {
    int number;
    ~OpenFile() {
        if (number >= 0) close(number);
    }
};

void Demand(bool hasWorked, const Path& path) {
    if (!hasWorked) throw std::system_error(errno, std::generic_category(), "cannot write " + path.string());
}
}  // namespace

Path UserDataFolder() {
    const char *data = std::getenv("XDG_DATA_HOME"), *home = std::getenv("HOME");
    if (data && *data) return data;
    if (home && *home) return Path(home) / ".local/share";
    throw std::invalid_argument("without HOME, --data must name the folder for the data");
}

std::optional<std::string> ReadFile(const Path& path) {
    OpenFile file{open(path.c_str(), O_RDONLY | O_CLOEXEC)};
    if (file.number < 0) return std::nullopt;
    std::string bytes;
    for (char block[1 << 16];;) {
        auto count = read(file.number, block, sizeof block);
        if (count == 0) return bytes;
        if (count > 0) bytes.append(block, std::size_t(count));
        else if (errno != EINTR) return std::nullopt;
    }
}

void WriteFile(const Path& path, std::string_view bytes) {
    const Path folder = path.has_parent_path() ? path.parent_path() : ".";
    std::filesystem::create_directories(folder);
    OpenFile turn{open(folder.c_str(), O_RDONLY | O_CLOEXEC)};
    flock(turn.number, LOCK_EX);  // two programs would mix their bytes in the one draft
    Path draft = Path(path) += ".new";
    OpenFile file{open(draft.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, S_IRUSR | S_IWUSR)};
    Demand(file.number >= 0, path);
    while (!bytes.empty()) {
        auto count = write(file.number, bytes.data(), bytes.size());
        Demand(count >= 0 || errno == EINTR, path);
        if (count > 0) bytes.remove_prefix(std::size_t(count));
    }
    Demand(fdatasync(file.number) == 0, path);
    std::filesystem::rename(draft, path);
}

}  // namespace engine
