/*
 * Looks up the game's files in a list of folders where the front one wins, so a folder laid over
 * hides files of the same path further back. Reading one file depends on a single path check,
 * while a listing merges all the folders.
 */
#include "engine/storage/Resources.h"

#include <set>

#include "engine/async/Worker.h"

namespace engine {

namespace fs = std::filesystem;

Path Resources::FindFolder() {
    for (Path folder = fs::read_symlink("/proc/self/exe"); folder.has_relative_path(); folder = folder.parent_path())
        if (fs::exists(folder / "assets/project.json")) return folder / "assets";
    throw std::runtime_error("there is no folder assets beside the program or above it");
}

std::optional<Path> Resources::Find(std::string_view path) const {
    Path relative = Path(path).lexically_normal();
    // Normal form leaves a ".." that leads outside at the front, so the first part tells: "a/../b"
    // becomes "b", but "a/../../b" becomes "../b" and is refused.
    if (relative.empty() || relative.is_absolute() || *relative.begin() == ".." || path.contains('\0')) return {};
    std::error_code ignored;
    for (const Path& folder : _folders)
        if (fs::exists(folder / relative, ignored)) return folder / relative;
    return {};
}

std::optional<std::string> Resources::Read(std::string_view path) const { return Find(path).and_then(ReadFile); }

Task<std::optional<std::string>> Resources::ReadAsync(std::string path) {
    // The lookup comes before the handover, so the worker holds its own path and does not touch
    // _folders.
    co_return co_await OnWorker([file = Current().Find(path)] { return file.and_then(ReadFile); });
}

Json Resources::ReadJson(std::string_view path) const {
    auto text = Read(path);
    if (!text) ThrowMissing(path);
    try {
        return Json::Parse(*text);
    } catch (const JsonError& failure) {
        throw JsonError(fmt::format("{}: {}", path, failure.what()));
    }
}

std::vector<std::string> Resources::List(std::string_view folder) const {
    std::set<std::string> names;
    // This check also guards the join below. A base without the folder adds nothing, and the set
    // merges names found twice.
    if (!Find(folder)) return {};
    std::error_code ignored;
    for (const Path& base : _folders)
        for (auto& entry : fs::directory_iterator(base / folder, ignored)) names.insert(entry.path().filename());
    return {names.begin(), names.end()};
}

}  // namespace engine
