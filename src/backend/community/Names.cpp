#include "backend/community/Names.h"

#include <unicode/uchar.h>

#include <algorithm>

#include "engine/text/Strings.h"

namespace backend {

using namespace engine;

/// Such as fillers and the marks that change the direction of writing.
static bool IsInvisible(char32_t character) {
    constexpr char32_t EMPTY_BRAILLE = 0x2800;
    return u_hasBinaryProperty(UChar32(character), UCHAR_DEFAULT_IGNORABLE_CODE_POINT) || character == EMPTY_BRAILLE;
}

/// A comma would end the name in a battle, "^" colour it; U+FFFD stands for bytes that are no text.
static bool IsForbidden(char32_t character) {
    const bool isControl = character < U' ' || (character >= 0x7F && character < 0xA0);
    return isControl || IsInvisible(character) || character == U',' || character == U'^' || character == U'\uFFFD';
}

bool IsGoodName(std::string_view name) {
    const std::u32string characters = ToCharacters(name);
    return characters.size() >= SHORTEST_NAME && characters.size() <= LONGEST_NAME && Trim(name) == name &&
           std::ranges::none_of(characters, IsForbidden);
}

}  // namespace backend
