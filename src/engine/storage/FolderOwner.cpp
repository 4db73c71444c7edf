#include "engine/storage/FolderOwner.h"

#include <fmt/format.h>
#include <pwd.h>
#include <sys/stat.h>
#include <unistd.h>

namespace engine {

namespace {

bool IsForeign(const Path& path) {
    struct stat facts{};
    if (lstat(path.c_str(), &facts) != 0) return errno == EACCES;
    if (facts.st_uid == geteuid() || S_ISLNK(facts.st_mode)) return false;
    // Root may use a folder that is lent to it, as to a container, but not what its owner has written there.
    if (geteuid() == 0) return S_ISREG(facts.st_mode);
    const int needed = S_ISDIR(facts.st_mode) ? R_OK | W_OK | X_OK : R_OK | W_OK;
    return access(path.c_str(), needed) != 0 && errno == EACCES;
}

std::string UserName(uid_t id) {
    const passwd* const user = getpwuid(id);
    return user ? user->pw_name : std::to_string(id);
}

bool HoldsForeignFile(const Path& path) {
    if (IsForeign(path)) return true;
    std::error_code end;
    for (std::filesystem::recursive_directory_iterator file(path, end), none; !end && file != none; file.increment(end))
        if (IsForeign(file->path())) return true;
    return false;
}

}  // namespace

std::vector<Path> FindForeignFiles(const Path& folder, std::span<const std::string_view> names) {
    std::vector<Path> files;
    for (const std::string_view name : names)
        if (HoldsForeignFile(folder / name)) files.push_back(folder / name);
    return files;
}

std::string ExplainForeignFiles(const std::vector<Path>& files) {
    struct stat facts{};
    const bool isKnown = lstat(files.at(0).c_str(), &facts) == 0 && facts.st_uid != geteuid();
    const std::string owner = isKnown ? UserName(facts.st_uid) : "another user", user = UserName(geteuid());
    std::string advice = "Start the game as its owner";
    if (geteuid() != 0) {
        advice = "To take over what is there: sudo chown -R " + user;
        for (const Path& file : files) advice += fmt::format(" '{}'", file.string());
    }
    return fmt::format("{} belongs to {}, not to {}, and nothing was changed. {}", files[0].string(), owner, user,
                       advice);
}

}  // namespace engine
