/*
 * Feeds damaged options to the code that reads them and checks that bad content ends in an orderly
 * refusal. The seeds are the local server's options with their lists cut short: one target sends a
 * whole answer through OptionsProcessor, the other hands single sections to their own readers.
 * Input that is not JSON is dropped at once.
 */
#include "backend/World.h"
#include "game/state/config/GameDataContainer.h"
#include "game/state/config/loading/OptionsProcessor.h"
#include "support/Fuzz.h"
#include "support/Game.h"

using engine::Json;

namespace {

/// With lists cut to one element, a random damage hits another kind of value each time.
void CutLists(Json& tree) {
    // Only longer lists are cut, since resizing an empty one would add an element. Cutting before
    // the descent spares walking what is thrown away.
    if (tree.Items().size() > 1) tree.EditItems().resize(1);
    if (tree.IsArray()) std::ranges::for_each(tree.EditItems(), CutLists);
    if (tree.IsObject()) std::ranges::for_each(tree.EditMembers() | std::views::values, CutLists);
}

Json LocalServersOptions() {
    Game game;
    Json options;
    game.server.Visit([&](backend::World& world) { options = world.options; });
    CutLists(options);
    return options;
}

std::string WholeAnswer() {
    Json answer = Json::Parse(R"({"version": {"version": "1.1", "important": 0}, "time": 1800000000, "playerId": 1,
                                  "location": {"country_code": "DE"}, "playerPrivilege": 1, "token": "t"})");
    answer.Set("options", LocalServersOptions());
    return answer.ToText();
}

std::vector<std::string> EachSectionAlone() {
    std::vector<std::string> seeds;
    for (const auto& section : LocalServersOptions().Members()) seeds.push_back(Json::Object({section}).ToText());
    return seeds;
}

}  // namespace

FUZZ(Options, Answer, WholeAnswer()) {
    const auto answer = Json::TryParse(input);
    if (!answer) return;
    // One game serves the whole run, so the script is cleared before each answer and the log after
    // it; otherwise one input's traces would count against the next.
    static Game game;
    game.server.ClearScript();
    game.server.Script(backend::Traffic::ANY_PATH,
                       backend::Fault::Status(404));  // the start-up must not load beside it
    game.Await(game.Get<OptionsProcessor>().ProcessAnswer(JsonPrefs(*answer), {}));
    EXPECT_EQ(game.Logged("Critical error in ProcessServerOptionsParallel"), 0);
    game.log.clear();
}

FUZZ(Options, Section, EachSectionAlone()) {
    const auto options = Json::TryParse(input);
    if (!options) return;
    const engine::LogTarget quiet([](std::string_view, engine::Severity) {});
    const Novaru::Core::Engine::GameDataContainer container;
    for (const auto& section : container.DataItemsList()) {
        JsonPrefs reader(*options);
        try {
            // A section whose key was damaged away is passed over, as only present content is of
            // interest here.
            if (options->Has(section->ParsingKey())) section->TakePrefs(reader);
        } catch (const std::exception& refusal) {
            EXPECT_STRNE(refusal.what(), "") << "a section that refuses its content says why";
        }
    }
}
