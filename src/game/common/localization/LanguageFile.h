#pragma once
#include <string>
#include <unordered_map>

#include "game/common/localization/LocalizationLanguage.h"

/// The texts of one language as they are stored: a line of "key=text" each.
namespace LanguageFile {

using Language = Novaru::Core::Localization::Common::LocalizationLanguage;

/// A transparent hash, so that texts can be looked up without copying the key.
struct KeyHash : std::hash<std::string_view> {
    using is_transparent = void;
};
struct Texts : std::unordered_map<std::string, std::string, KeyHash, std::equal_to<>> {
    using unordered_map::unordered_map;
};

/// The path of the language's file among the resources.
std::string PathOf(Language language);
/// Lines without "=" and repeated keys are logged and skipped.
Texts Parse(std::string_view content, Language language);

}  // namespace LanguageFile
