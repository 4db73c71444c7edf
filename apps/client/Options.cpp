#include "Options.h"

#include "game/project/StartupStages.h"

namespace {
using Text = std::string_view;

struct Option {
    Text name, argument, meaning;
    bool (*take)(Options& options, Text value);  // false: it is no such value
};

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
    {"--verbose", "", "show the whole log, not only its errors",
     [](Options& options, Text) { return options.isVerbose = true; }},
    {"--help", "", "show this", [](Options& options, Text) { return options.wantsHelp = true; }},
};

template <class... Args> [[noreturn]] void Refuse(fmt::format_string<Args...> text, Args&&... args) {
    throw std::invalid_argument(fmt::format(text, std::forward<Args>(args)...));
}
}  // namespace

Options Options::Read(std::span<char*> arguments) {
    Options options{.dataFolder = engine::UserDataFolder() / "marrowgate"};
    for (auto next = arguments.begin(); next != arguments.end();) {
        Text name = *next++;
        auto option = std::ranges::find(OPTIONS, name, &Option::name);
        if (option == std::end(OPTIONS)) Refuse("there is no option {}", name);
        if (!option->argument.empty() && next == arguments.end()) Refuse("{} needs its {}", name, option->argument);
        Text value = option->argument.empty() ? "" : *next++;
        if (!option->take(options, value)) Refuse("{} cannot be \"{}\"", name, value);
    }
    if (!options.until.empty() && !options.timeout) options.timeout = 120;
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
