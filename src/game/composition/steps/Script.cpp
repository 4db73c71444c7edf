#include "game/composition/steps/Script.h"

#include <iomanip>
#include <sstream>

#include "game/common/status/GameStage.h"
#include "game/features/battle/bots/brain/AutoPlay.h"

namespace steps {

namespace {
using Action = std::function<void(Player&)>;

template <class... Args> [[noreturn]] void Refuse(fmt::format_string<Args...> text, Args&&... args) {
    throw std::invalid_argument(fmt::format(text, std::forward<Args>(args)...));
}

/// Reads the words that follow a step's name, one at a time, and rejects invalid ones.
struct Arguments {
    std::string_view step, expected;
    Script::Words& words;

    std::string Text() {
        if (words.empty()) Refuse("{} needs its {}", step, expected);
        return std::exchange(words, words.subspan(1)).front();
    }
    std::string Name() {
        std::string word = Text();
        Check(!word.empty(), word);
        return word;
    }
    double Seconds() {
        const std::string word = Text();
        double seconds = 0;
        Check(engine::ReadText(seconds, word) && std::isfinite(seconds) && seconds >= 0, word);
        return seconds;
    }
    float Distance() {
        const std::string word = Text();
        float distance = 0;
        Check(engine::ReadText(distance, word) && std::isfinite(distance), word);
        return distance;
    }
    const GameStage& Stage() {
        const std::string word = Text();
        Check(GameStage::Find(word), word);
        return *GameStage::Find(word);
    }
    engine::Key Key() {
        const std::string word = Text();
        if (word == "Mouse0") return engine::Key::MouseLeft;
        if (word == "Mouse1") return engine::Key::MouseRight;
        const engine::Key key = engine::FromName<engine::Key>(word).value_or(engine::Key::None);
        Check(key != engine::Key::None, word);
        return key;
    }
    void Check(bool isGood, std::string_view word) const {
        if (!isGood) Refuse("{} cannot be \"{}\"", step, word);
    }
};

struct StepKind {
    std::string_view name, arguments, meaning;
    Action (*read)(Arguments next);
};

const StepKind STEPS[] = {
    {"--until", "STAGE", "run until the game is at the stage",
     [](Arguments next) -> Action { return [&stage = next.Stage()](Player& player) { player.Until(stage); }; }},
    {"--click", "NAME", "touch the visible object of that name; waits up to 10 s for it",
     [](Arguments next) -> Action { return [name = next.Name()](Player& player) { player.Click(name); }; }},
    {"--click-away", "NAME", "touch it each time that it shows, until it has stayed away for 2 s",
     [](Arguments next) -> Action { return [name = next.Name()](Player& player) { player.ClickAway(name); }; }},
    {"--wait", "SECONDS", "let the game run",
     [](Arguments next) -> Action { return [seconds = next.Seconds()](Player& player) { player.Wait(seconds); }; }},
    {"--sleep", "SECONDS", "close the lid for so long, and open it again",
     [](Arguments next) -> Action { return [seconds = next.Seconds()](Player& player) { player.Sleep(seconds); }; }},
    {"--hold", "KEY SECONDS", "hold a key down: W, Digit1, Escape, Mouse0",
     [](Arguments next) -> Action {
         const engine::Key key = next.Key();
         return [key, seconds = next.Seconds()](Player& player) { player.Hold(key, seconds); };
     }},
    {"--drag", "X", "move a finger from the screen's middle by X units to the right, in half a second",
     [](Arguments next) -> Action { return [distance = next.Distance()](Player& player) { player.Drag(distance); }; }},
    {"--look", "X Y", "move the mouse by so many counts to the right and down",
     [](Arguments next) -> Action {
         const glm::vec2 counts{next.Distance(), next.Distance()};
         return [counts](Player& player) { player.Look(counts); };
     }},
    {"--type", "TEXT", "replace the text of the field that has the focus",
     [](Arguments next) -> Action { return [text = next.Text()](Player& player) { player.Type(text); }; }},
    {"--auto-play", "", "let a bot's brain steer the own soldier, in this battle and in every later one",
     [](Arguments) -> Action { return [](Player&) { Bots::AutoPlay::SwitchOn(); }; }},
    {"--read", "", "print the page, its texts and what can be clicked",
     [](Arguments) -> Action { return &Player::Read; }},
    {"--screenshot", "FILE", "write what the player sees as a PNG; needs no display",
     [](Arguments next) -> Action { return [file = next.Name()](Player& player) { player.Screenshot(file); }; }},
};
}  // namespace

Script Script::Parse(std::string_view text) {
    std::istringstream stream{std::string(text)};
    std::vector<std::string> all;
    for (std::string word; stream >> std::quoted(word);) all.push_back(word);

    Script script;
    for (Words words = all; !words.empty();)
        if (!script.TakeFrom(words)) Refuse("there is no step {}", words.front());
    return script;
}

std::string Script::Help() {
    std::string help;
    for (const StepKind& kind : STEPS)
        help += fmt::format("  {:<20} {}\n", fmt::format("{} {}", kind.name, kind.arguments), kind.meaning);
    help += fmt::format("  {:<20} the most game time that each --until may take ({})\n", "--timeout SECONDS",
                        Player::DEFAULT_TIMEOUT);
    const auto stages = GameStage::All() | std::views::transform(&GameStage::Name);
    return help + fmt::format("\nThe stages: {}.\n", fmt::join(stages, ", "));
}

bool Script::TakeFrom(Words& words) {
    const std::string_view name = words.front();
    if (name == "--timeout") {
        words = words.subspan(1);
        _timeout = Arguments{name, "SECONDS", words}.Seconds();
        return true;
    }
    const auto kind = std::ranges::find(STEPS, name, &StepKind::name);
    if (kind == std::end(STEPS)) return false;
    words = words.subspan(1);
    _steps.push_back({kind->name, kind->read({kind->name, kind->arguments, words})});
    return true;
}

void Script::Run(Player& player) const {
    for (const Step& step : _steps) {
        if (engine::Runtime::Current().IsQuitting())
            throw std::runtime_error(fmt::format("the game quit before {}", step.name));
        step.take(player);
    }
}

}  // namespace steps
