#include "Options.h"

#include "game/composition/StartupStages.h"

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
    static const std::map<Text, Text> LOCALES = {{"Chinese", "zh-CN"}, {"English", "en-US"},    {"French", "fr-FR"},
                                                 {"German", "de-DE"},  {"Italian", "it-IT"},    {"Japanese", "ja-JP"},
                                                 {"Korean", "ko-KR"},  {"Portuguese", "pt-BR"}, {"Russian", "ru-RU"},
                                                 {"Spanish", "es-ES"}, {"Vietnamese", "vi-VN"}};
    if (auto found = LOCALES.find(language); found != LOCALES.end()) return std::string(found->second);
    return std::string(language.substr(0, language.find('-')).size() == 2 ? language : "");
}

const Option OPTIONS[] = {
    {"--until", "STAGE", "end with 0 when the start-up has reached the stage",
     [](Options& options, Text value) { return options.until = value, FindStartupStage(value) != nullptr; }},
    {"--timeout", "SECONDS", "end with 1 when so much game time has passed (with --until: 120)",
     [](Options& options, Text value) {
         return engine::ReadText(options.timeout.emplace(), value) && options.timeout >= 0;
     }},
    {"--headless", "", "run without a window and without sound",
     [](Options& options, Text) { return options.isHeadless = true; }},
    {"--fast", "", "let the clocks run ahead of real time",
     [](Options& options, Text) { return options.isFast = true; }},
    {"--data", "DIR", "where preferences, logs and the local server's accounts live",
     [](Options& options, Text value) { return options.dataFolder = value, !value.empty(); }},
    {"--settings", "FILE", "lay a file over the built-in settings",
     [](Options& options, Text value) { return options.settingsFile = value, !value.empty(); }},
    {"--size", "WIDTHxHEIGHT", "the window's size (1280x720)",
     [](Options& options, Text value) { return ReadSize(options.size.emplace(), value); }},
    {"--language", "NAME", "the device's language: Russian, or a locale such as pt-BR",
     [](Options& options, Text value) { return options.locale = LocaleOf(value), !options.locale.empty(); }},
    {"--scene", "FILE", "show one scene text in place of the game",
     [](Options& options, Text value) { return options.sceneFile = value, !value.empty(); }},
    {"--click", "NAME", "after the stage, tap the visible object of that name; can be repeated",
     [](Options& options, Text value) { return options.clicks.emplace_back(value), !value.empty(); }},
    {"--screenshot", "FILE", "write what the player sees at the end as a PNG; needs no display",
     [](Options& options, Text value) { return options.screenshot = value, !value.empty(); }},
    {"--verbose", "", "show the whole log, not only its errors",
     [](Options& options, Text) { return options.isVerbose = true; }},
    {"--help", "", "show this", [](Options& options, Text) { return options.wantsHelp = true; }},
};

template <class... Args> [[noreturn]] void Refuse(fmt::format_string<Args...> text, Args&&... args) {
    throw std::invalid_argument(fmt::format(text, std::forward<Args>(args)...));
}
}  // namespace

Options Options::Read(std::span<char*> arguments) {
    Options options;
    options.dataFolder = engine::UserDataFolder() / "marrowgate";
    for (auto next = arguments.begin(); next != arguments.end();) {
        Text name = *next++;
        auto option = std::ranges::find(OPTIONS, name, &Option::name);
        if (option == std::end(OPTIONS)) Refuse("there is no option {}", name);
        if (!option->argument.empty() && next == arguments.end()) Refuse("{} needs its {}", name, option->argument);
        Text value = option->argument.empty() ? "" : *next++;
        if (!option->take(options, value)) Refuse("{} cannot be \"{}\"", name, value);
    }
    if (!options.until.empty() && !options.timeout) options.timeout = 120;
    if (!options.clicks.empty() && options.until.empty() && options.sceneFile.empty())
        Refuse("--click needs --until or --scene");
    if (!options.until.empty() && !options.sceneFile.empty()) Refuse("a scene alone reaches no stage");
    return options;
}

std::string Options::Help() {
    std::string help =
        "./play [OPTION]...             plays Marrowgate\n./play --serve [--port N]      runs the local game server "
        "alone\n\n";
    for (auto& option : OPTIONS)
        help += fmt::format("  {:<20} {}\n", fmt::format("{} {}", option.name, option.argument), option.meaning);
    std::vector<Text> stages;
    for (auto& stage : StartupStages()) stages.push_back(stage.name);
    return help + fmt::format("\nThe stages: {}.\n", fmt::join(stages, ", "));
}
