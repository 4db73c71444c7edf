#include "SecondStart.h"

#include "engine/window/Window.h"
#include "game/common/localization/LanguageFile.h"
#include "game/common/localization/Localizer.h"
#include "platform/Device.h"

/// The engine is there only for the text in the player's language. It leaves the other game's files alone.
void RefuseSecondStart(const Options& options) {
    fmt::print(stderr, "play: the game is already running on {}; another --data folder can run beside it\n",
               options.dataFolder.string());
    if (options.isHeadless || !window::Window::IsDisplayThere()) return;

    engine::Runtime runtime(options.dataFolder);
    if (!options.locale.empty()) platform::Device().locale = options.locale;
    const auto language = Localizer::GetDefaultLanguage();
    const std::string content = runtime.resources.Read(LanguageFile::PathOf(language)).value_or("");
    window::Window::ShowMessage("Marrowgate", LanguageFile::Parse(content, language)["lblAlreadyRunning"]);
}
