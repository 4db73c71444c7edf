#include "RefusedStart.h"

#include "engine/storage/FolderOwner.h"
#include "engine/window/Window.h"
#include "game/common/localization/LanguageFile.h"
#include "game/common/localization/Localizer.h"
#include "platform/Device.h"

/// The engine is there only for the text in the player's language. It has no folder, and leaves the game's files alone.
static void Refuse(const Options& options, const std::string& line, const std::string& textKey,
                   const std::string& detail = {}) {
    fmt::print(stderr, "play: {}\n", line);
    if (options.isHeadless || !window::Window::IsDisplayThere()) return;

    engine::Runtime runtime("/dev/null");
    if (!options.locale.empty()) platform::Device().locale = options.locale;
    const auto language = Localizer::GetDefaultLanguage();
    const std::string content = runtime.resources.Read(LanguageFile::PathOf(language)).value_or("");
    window::Window::ShowMessage("Marrowgate", LanguageFile::Parse(content, language)[textKey] + detail);
}

void RefuseSecondStart(const Options& options) {
    Refuse(options,
           fmt::format("the game is already running on {}; another --data folder can run beside it",
                       options.dataFolder.string()),
           "lblAlreadyRunning");
}

void RefuseForeignFiles(const Options& options, const std::vector<engine::Path>& files) {
    Refuse(options, engine::ExplainForeignFiles(files), "lblForeignFiles", "\n" + options.dataFolder.string());
}
