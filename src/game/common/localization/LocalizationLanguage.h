#pragma once
#include "engine/core/Enum.h"

namespace ui {
enum class Script : int;
}

namespace Novaru::Core::Localization::Common {

/// The languages that the game speaks. Profiles store the number, so a new one comes last.
NAMED_ENUM(LocalizationLanguage, int, Undefined, Russian, English, German, French, Chinese, Italian, Spanish, Korean,
           Vietnamese, Japanese, Portuguese)

/// What the code knows about a language. The texts are in assets/languages.
struct LanguageTraits {
    LocalizationLanguage language;
    std::string_view locale;       // of a device that is set to this language
    std::string_view deviceCodes;  // by ISO 639-2: a device with one of these starts the game in this language
    ui::Script script;
    std::string_view videoAdCode;  // English where the provider lacks the language
    std::string_view ok, yes, no;  // the message box's captions until the texts are loaded
};

/// Returns the traits of `Undefined` for a number that is no language.
const LanguageTraits& TraitsOf(LocalizationLanguage language);
/// Returns none for an unknown code.
std::optional<LocalizationLanguage> LanguageOfDevice(std::string_view threeLetterCode);

}  // namespace Novaru::Core::Localization::Common
