#include "backend/community/Names.h"

#include <unicode/uchar.h>

#include <algorithm>

#include "engine/text/Strings.h"
#include "engine/text/Visibility.h"

namespace backend {

using namespace engine;

/// A comma would end the name in a battle, "^" colour it; U+FFFD stands for bytes that are no text. Of blanks, all but
/// two are there only to look like another name.
static bool IsForbidden(char32_t character) {
    constexpr char32_t WIDE_BLANK = 0x3000;  // which the keyboards of Chinese and Japanese write
    const bool isControl = character < U' ' || (character >= 0x7F && character < 0xA0);
    const bool isOtherBlank = u_isUWhiteSpace(UChar32(character)) && character != U' ' && character != WIDE_BLANK;
    return isControl || isOtherBlank || character == U',' || character == U'^' || character == U'\uFFFD';
}

bool IsGoodName(std::string_view name) {
    const std::u32string characters = ToCharacters(name);
    return characters.size() >= SHORTEST_NAME && characters.size() <= LONGEST_NAME && Trim(name) == name &&
           WithoutInvisible(characters) == characters && std::ranges::none_of(characters, IsForbidden);
}

}  // namespace backend
