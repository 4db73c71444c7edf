#include "engine/text/Visibility.h"

#include <unicode/normalizer2.h>
#include <unicode/uchar.h>
#include <unicode/unistr.h>

#include "engine/text/Strings.h"

namespace engine {

namespace {

constexpr char32_t EMPTY_BRAILLE = 0x2800, JOINER = 0x200D, EMOJI_SELECTOR = 0xFE0F;

bool Has(char32_t character, UProperty property) { return u_hasBinaryProperty(UChar32(character), property); }

/// Digits are emoji, too, but only with a frame.
bool IsPicture(char32_t character) { return Has(character, UCHAR_EXTENDED_PICTOGRAPHIC); }

bool IsPartOfEmoji(std::u32string_view text, std::size_t at) {
    if (at == 0) return false;
    const char32_t before = text[at - 1];
    if (text[at] == EMOJI_SELECTOR) return IsPicture(before);
    const bool follows = IsPicture(before) || before == EMOJI_SELECTOR || Has(before, UCHAR_EMOJI_MODIFIER);
    return text[at] == JOINER && follows && at + 1 < text.size() && IsPicture(text[at + 1]);
}

}  // namespace

std::u32string WithoutInvisible(std::u32string_view text) {
    std::u32string visible;
    for (std::size_t at = 0; at < text.size(); ++at) {
        const bool isInvisible = Has(text[at], UCHAR_DEFAULT_IGNORABLE_CODE_POINT) || text[at] == EMPTY_BRAILLE;
        if (!isInvisible || IsPartOfEmoji(text, at)) visible += text[at];
    }
    return visible;
}

std::string LookOf(std::string_view text) {
    UErrorCode status = U_ZERO_ERROR;
    const icu::Normalizer2* const normalizer = icu::Normalizer2::getNFKCCasefoldInstance(status);
    if (U_FAILURE(status)) return std::string(text);
    const icu::UnicodeString folded =
        normalizer->normalize(icu::UnicodeString::fromUTF8({text.data(), int(text.size())}), status);
    std::string utf8;
    folded.toUTF8String(utf8);
    std::u32string look;
    for (const char32_t character : ToCharacters(utf8)) {
        const bool isBlank = Has(character, UCHAR_WHITE_SPACE) || character == EMPTY_BRAILLE;
        if (!isBlank) look += character;
        else if (!look.empty() && look.back() != U' ') look += U' ';
    }
    if (look.ends_with(U' ')) look.pop_back();
    return FromCharacters(look);
}

}  // namespace engine
