/*
 * Reads the include directives of the game's sources as plain text and fails for those that break
 * the order of the floors. The first test walks src/game, so it needs the folder above src as
 * working directory, and hands Violations each path relative to src, as BrokenRule expects. The
 * second feeds Violations from a string and pins the messages down.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>
#include <regex>

namespace {

using std::filesystem::path;

/// From the bottom up.
constexpr std::array FLOORS{"common", "state", "ui", "features", "composition"};

// Compares whole path components, not letters, so game/uix does not lie in game/ui. A folder lies
// in itself.
bool LiesIn(const path& file, const path& folder) { return std::ranges::mismatch(folder, file).in1 == folder.end(); }

std::optional<std::size_t> FloorOf(const path& file) {
    for (std::size_t floor = 0; floor < FLOORS.size(); ++floor)
        if (LiesIn(file, path("game") / FLOORS[floor])) return floor;
    return {};
}

/// The rule that an include breaks, or an empty text. Both paths begin below src.
std::string_view BrokenRule(const path& file, const path& included) {
    if (!LiesIn(included, "game")) return {};
    // A file directly below game, or in a folder that FLOORS lacks, has no floor and may neither
    // include nor be included within the game.
    if (!FloorOf(file) || !FloorOf(included)) return "is not between floors of the game";
    if (FloorOf(included) > FloorOf(file)) return "points up";
    const path battle = "game/features/battle", hangar = "game/features/hangar";
    if ((LiesIn(file, battle) && LiesIn(included, hangar)) || (LiesIn(file, hangar) && LiesIn(included, battle)))
        return "joins battle and hangar";
    return {};
}

/// One message for each include of the file that breaks a rule.
std::vector<std::string> Violations(const path& file, std::istream&& text) {
    // The directive has to open its line, so an include behind comment signs does not count.
    static const std::regex INCLUDE(R"(^\s*#\s*include\s*["<]([^">]+))");
    std::vector<std::string> violations;
    std::string line;
    for (int number = 1; std::getline(text, line); ++number) {
        std::smatch match;
        if (!line.contains("include") || !std::regex_search(line, match, INCLUDE)) continue;
        const path written = match.str(1);
        // Only a path that starts with .. is resolved against the file's folder: from
        // game/features/battle/Bot.h, ../hangar/Shop.h becomes game/features/hangar/Shop.h.
        const path included = (LiesIn(written, "..") ? file.parent_path() / written : written).lexically_normal();
        if (const std::string_view rule = BrokenRule(file, included); !rule.empty())
            violations.push_back(fmt::format("src/{}:{}: {} {}", file.string(), number, written.string(), rule));
    }
    return violations;
}

}  // namespace

TEST(Floors, NoIncludePointsUpOrJoinsBattleAndHangar) {
    for (const auto& entry : std::filesystem::recursive_directory_iterator("src/game")) {
        if (!entry.is_regular_file()) continue;
        for (const std::string& violation :
             Violations(entry.path().lexically_relative("src"), std::ifstream(entry.path())))
            ADD_FAILURE() << violation;
    }
}

TEST(Floors, ABrokenRuleIsReportedWithItsFileAndLine) {
    const char* text =
        "#include \"game/ui/Page.h\"\n"
        "#include \"game/features/soldier/Model.h\"\n"
        "#include <game/composition/Stages.h>\n"
        "#include \"../hangar/Shop.h\"\n"
        "#include \"game/tools/Drawer.h\"\n";
    // The first two includes give no message: ui lies below features, and soldier is on the same
    // floor as battle.
    EXPECT_THAT(Violations("game/features/battle/Bot.h", std::istringstream(text)),
                testing::ElementsAre(
                    "src/game/features/battle/Bot.h:3: game/composition/Stages.h points up",
                    "src/game/features/battle/Bot.h:4: ../hangar/Shop.h joins battle and hangar",
                    "src/game/features/battle/Bot.h:5: game/tools/Drawer.h is not between floors of the game"));
    EXPECT_THAT(
        Violations("game/features/hangar/Shop.h", std::istringstream("#include \"game/features/battle/Bot.h\"")),
        testing::SizeIs(1));
}
