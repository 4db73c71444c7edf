/*
 * Holds one table row for each language and searches it in two directions: TraitsOf goes from the
 * language to its row, LanguageOfDevice from a device's code to the language. The assertion
 * compares the rows with the enum at compile time, so a language without a row does not build.
 */
#include "game/common/localization/LocalizationLanguage.h"

#include "engine/interface/look/Font.h"

namespace Novaru::Core::Localization::Common {

namespace {
using enum LocalizationLanguage;
using ui::Script;

// clang-format off
constexpr LanguageTraits LANGUAGES[] = {
    {Undefined,  "",      "",                Script::Shared,     "eng", "OK",      "Yes",  "No"},
    {Russian,    "ru-RU", "rus kaz ukr bel uzb bak tat aze tgk kir tuk arm hye mon",
                                             Script::Shared,     "rus", "OK",      "Да",   "Нет"},
    {English,    "en-US", "",                Script::Shared,     "eng", "OK",      "Yes",  "No"},
    {German,     "de-DE", "ger deu",         Script::Shared,     "deu", "OK",      "Ja",   "Nein"},
    {French,     "fr-FR", "fra fre",         Script::Shared,     "fra", "OK",      "Oui",  "Non"},
    {Chinese,    "zh-CN", "zho chi",         Script::Chinese,    "eng", "确定",    "是",   "否"},
    {Italian,    "it-IT", "ita",             Script::Shared,     "ita", "OK",      "Sì",   "No"},
    {Spanish,    "es-ES", "esl spa",         Script::Shared,     "spa", "Aceptar", "Sí",   "No"},
    {Korean,     "ko-KR", "kor",             Script::Korean,     "kor", "확인",    "예",   "아니요"},
    {Vietnamese, "vi-VN", "vie",             Script::Vietnamese, "eng", "OK",      "Có",   "Không"},
    {Japanese,   "ja-JP", "jpn",             Script::Japanese,   "jpn", "OK",      "はい", "いいえ"},
    {Portuguese, "pt-BR", "",                Script::Shared,     "por", "OK",      "Yes",  "No"},
};
// clang-format on
static_assert(std::ranges::equal(LANGUAGES, engine::ValuesOf<LocalizationLanguage>(), {}, &LanguageTraits::language),
              "each language needs a row, in the same order");
}  // namespace

// The fallback relies on `Undefined` being the first row, which the assertion guarantees.
const LanguageTraits& TraitsOf(LocalizationLanguage language) {
    const auto found = std::ranges::find(LANGUAGES, language, &LanguageTraits::language);
    return found == std::end(LANGUAGES) ? LANGUAGES[0] : *found;
}

std::optional<LocalizationLanguage> LanguageOfDevice(std::string_view threeLetterCode) {
    // Any string contains the empty one, so without this check an empty code would match the first
    // row. With three letters only a whole code can match, because spaces separate the codes:
    // "ukr" gives Russian.
    if (threeLetterCode.size() != 3) return {};
    for (const LanguageTraits& each : LANGUAGES)
        if (each.deviceCodes.contains(threeLetterCode)) return each.language;
    // English and Portuguese list no codes, so "eng" and "por" end here and the caller must decide
    // by other means.
    return {};
}

}  // namespace Novaru::Core::Localization::Common
