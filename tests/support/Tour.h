#pragma once
#include "game/common/localization/LocalizationLanguage.h"
#include "game/common/localization/Localizer.h"
#include "support/Proofreader.h"

namespace window {
class Window;
}

/// Shows one screen after another at 4:3 and 21:9 to a proofreader.
/// With SCREENS=FOLDER it also leaves a picture of each that is shown in SCREENS_LANGUAGE (English), in the shapes that
/// SCREENS_SHAPES lists: 16x9, or 4x3,16x9,21x9,full, which is 1920 by 1080.
class Tour {
public:
    using Language = Localizer::LocalizationLanguage;
    /// All that the game speaks.
    static std::vector<Language> Languages();

    /// A game that is yet to start starts in the language.
    explicit Tour(Language language = Language::English);

    /// What the game shows now. A fault that the last places have had as well is noted once.
    void Look(const std::string& place);
    /// The same, then for each tab that can be chosen there.
    void LookAtTabs(const std::string& place);
    /// Shows it anew in each language, for what takes long to reach.
    void LookInEachLanguage(const std::string& place, const std::function<void()>& show = [] {});

    const std::vector<std::string>& Faults() const { return _faults; }

private:
    void Speak(Language language);
    void TakePictures(const std::string& place);

    Language _language;
    Proofreader _proofreader;
    std::vector<std::string> _faults;
    std::set<std::string> _known;
    window::Window* _window = nullptr;
};
