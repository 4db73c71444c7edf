#include "Options.h"

#include "backend/Calendar.h"
#include "game/common/localization/LocalizationLanguage.h"

namespace {
using Text = std::string_view;

struct Option {
    Text name, argument, meaning;
    bool (*take)(Options& options, Text value);  // false: it is no such value
};

bool ReadSize(glm::ivec2& size, Text value) {
    constexpr int LONGEST_SIDE = 8192;
    const auto x = value.find('x');
    return x != value.npos && engine::ReadText(size.x, value.substr(0, x)) &&
           engine::ReadText(size.y, value.substr(x + 1)) && size == glm::clamp(size, 1, LONGEST_SIDE);
}

/// Empty if it is neither the English name of a language nor a locale.
std::string LocaleOf(Text language) {
    using Novaru::Core::Localization::Common::LocalizationLanguage;
    if (const auto spoken = engine::FromName<LocalizationLanguage>(language))
        return std::string(TraitsOf(*spoken).locale);
    return std::string(language.substr(0, language.find('-')).size() == 2 ? language : "");
}

const Option OPTIONS[] = {
    {"--headless", "", "run without a window and without sound",
     [](Options& options, Text) { return options.isHeadless = true; }},
    {"--fast", "", "let the clocks run ahead of real time",
     [](Options& options, Text) { return options.isFast = true; }},
    {"--data", "DIR", "where preferences, logs and the local server's accounts live",
     [](Options& options, Text value) { return options.dataFolder = value, !value.empty(); }},
    {"--settings", "FILE", "lay a file over the built-in settings; of several, the later over the earlier",
     [](Options& options, Text value) { return options.settingsFiles.emplace_back(value), !value.empty(); }},
    {"--server-days", "N", "set the local server's date N days ahead",
     [](Options& options, Text value) {
         return engine::ReadText(options.serverDays, value) && options.serverDays >= 0 &&
                options.serverDays <= backend::Calendar::MAX_DAYS_AHEAD;
     }},
    {"--size", "WIDTHxHEIGHT", "the window's size (what the screen has room for; without a window 1280x720)",
     [](Options& options, Text value) { return ReadSize(options.size.emplace(), value); }},
    {"--language", "NAME", "the device's language: Russian, or a locale such as pt-BR",
     [](Options& options, Text value) { return options.locale = LocaleOf(value), !options.locale.empty(); }},
    {"--scene", "FILE", "show one scene text in place of the game",
     [](Options& options, Text value) { return options.sceneFile = value, !value.empty(); }},
    {"--verbose", "", "show the whole log, not only its errors",
     [](Options& options, Text) { return options.isVerbose = true; }},
    {"--help", "", "show this", [](Options& options, Text) { return options.wantsHelp = true; }},
};

template <class... Args> [[noreturn]] void Refuse(fmt::format_string<Args...> text, Args&&... args) {
    throw std::invalid_argument(fmt::format(text, std::forward<Args>(args)...));
}

/// Takes one option, with its value, off the front of the words.
void TakeOption(Options& options, steps::Script::Words& words) {
    const Text name = words.front();
    const auto option = std::ranges::find(OPTIONS, name, &Option::name);
    if (option == std::end(OPTIONS)) Refuse("there is no option {}", name);
    const bool hasValue = !option->argument.empty();
    if (hasValue && words.size() < 2) Refuse("{} needs its {}", name, option->argument);
    const Text value = hasValue ? Text(words[1]) : Text();
    if (!option->take(options, value)) Refuse("{} cannot be \"{}\"", name, value);
    words = words.subspan(hasValue ? 2 : 1);
}
}  // namespace

Options Options::Read(std::span<char*> arguments) {
    Options options;
    const std::vector<std::string> all(arguments.begin(), arguments.end());
    for (steps::Script::Words words = all; !words.empty();)
        if (!options.script.TakeFrom(words)) TakeOption(options, words);
    if (options.dataFolder.empty() && !options.wantsHelp) options.dataFolder = engine::UserDataFolder() / "marrowgate";
    return options;
}

std::string Options::Help() {
    std::string help =
        "./play [OPTION]...             plays Marrowgate\n./play --serve [--port N]      runs the local game server "
        "alone\n\n";
    for (auto& option : OPTIONS)
        help += fmt::format("  {:<20} {}\n", fmt::format("{} {}", option.name, option.argument), option.meaning);
    help +=
        "\nA tablet's touch controls come with --settings assets/handheld.json.\n"
        "\nSteps are taken in the order written. The run ends with 0 after the last, with 1 at the first that fails.\n";
    return help + steps::Script::Help() +
           "\nA first start leads into the tutorial battle. These steps skip it:\n"
           "  --until battle --wait 8 --click btnSkipLesson --until score --click btnEnd --until menu\n";
}
