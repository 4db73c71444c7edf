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
    const int needed = S_ISDIR(facts.st_mode) ? R_OK | W_OK | X_OK : R_OK | W_OK;
    return geteuid() == 0 || (access(path.c_str(), needed) != 0 && errno == EACCES);
}

std::string UserName(uid_t id) {
    const passwd* const user = getpwuid(id);
    return user ? user->pw_name : std::to_string(id);
}

}  // namespace

std::optional<Path> FindForeignFile(const Path& folder) {
    std::error_code end;
    if (!std::filesystem::exists(std::filesystem::symlink_status(folder, end))) {
        if (end == std::errc::permission_denied) return folder;
        return {};
    }
    if (IsForeign(folder)) return folder;
    for (std::filesystem::recursive_directory_iterator file(folder, end), none; !end && file != none;
         file.increment(end))
        if (IsForeign(file->path())) return file->path();
    return {};
}

std::string ExplainForeignFile(const Path& file, const Path& folder) {
    struct stat facts{};
    const std::string owner = lstat(file.c_str(), &facts) == 0 ? UserName(facts.st_uid) : "another user";
    const std::string user = UserName(geteuid());
    const std::string advice = geteuid() == 0
                                   ? fmt::format("Start the game as {}", owner)
                                   : fmt::format("To take it over: sudo chown -R {} '{}'", user, folder.string());
    return fmt::format("{} belongs to {}, not to {}, and nothing was changed. {}", file.string(), owner, user, advice);
}

}  // namespace engine
