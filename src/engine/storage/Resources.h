#pragma once
#include <vector>

#include "engine/async/Task.h"
#include "engine/core/Single.h"
#include "engine/data/Json.h"
#include "engine/storage/Files.h"

namespace engine {

/// The read-only files of the game, by their path below `assets/`: "languages/English.txt". An absent one is none.
class Resources : public Single<Resources> {
public:
    Resources() : _folders{FindFolder()} {}
    /// The nearest `assets/` above the program.
    static Path FindFolder();
    /// Adds a folder whose files take precedence over those of the others.
    void LayOver(Path folder) { _folders.insert(_folders.begin(), std::move(folder)); }

    /// Where a file or folder lies. No path leads out of the assets.
    std::optional<Path> Find(std::string_view path) const;
    std::optional<std::string> Read(std::string_view path) const;
    /// The same on a worker.
    static Task<std::optional<std::string>> ReadAsync(std::string path);
    /// Throws, naming the file, if it is absent or no JSON.
    Json ReadJson(std::string_view path) const;
    /// The names in a folder, sorted.
    std::vector<std::string> List(std::string_view folder) const;

private:
    std::vector<Path> _folders;
};

}  // namespace engine
