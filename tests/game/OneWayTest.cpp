/*
 * Guards two one-way dependencies by listing the files below src/game whose include lines begin
 * with a given path.
 */
#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

using testing::Each;
using testing::IsEmpty;
using testing::Not;
using testing::StartsWith;

namespace {
/// The game's files that include a header whose path begins with `prefix`.
std::vector<std::string> Includers(const std::string& prefix) {
    std::vector<std::string> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator("src/game")) {
        if (!entry.is_regular_file()) continue;
        std::ifstream file(entry.path());
        // Only a directive written exactly so at the start of a line counts, and a file is listed
        // once for each such line.
        for (std::string line; std::getline(file, line);)
            if (line.starts_with("#include \"" + prefix)) files.push_back(entry.path().string());
    }
    return files;
}
}  // namespace

TEST(OneWay, OnlyTheConfigurationKnowsTheOlderCopiesOfOptions) {
    // Each also holds for an empty list, so without the first condition a renamed folder would
    // pass unnoticed.
    EXPECT_THAT(Includers("game/state/config/legacy/"),
                AllOf(Not(IsEmpty()), Each(StartsWith("src/game/state/config/"))));
}

TEST(OneWay, NoPartOfTheLobbyIncludesItsController) {
    std::vector<std::string> files = Includers("game/features/hangar/lobby/HangarController.h");
    std::erase_if(files, [](const std::string& file) { return !file.contains("/lobby/"); });
    EXPECT_THAT(files, testing::ElementsAre("src/game/features/hangar/lobby/HangarController.cpp"));
}
