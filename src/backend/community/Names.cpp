#include "backend/community/Names.h"

#include <algorithm>

#include "engine/text/Strings.h"

namespace backend {

using namespace engine;

/// A comma would end the name in a battle, "^" colour it; U+FFFD stands for bytes that are no text.
static bool IsForbidden(char32_t character) {
    const bool isControl = character < U' ' || (character >= 0x7F && character < 0xA0);
    return isControl || character == U',' || character == U'^' || character == U'\uFFFD';
}

bool IsGoodName(std::string_view name) {
    const std::u32string characters = ToCharacters(name);
    return characters.size() >= SHORTEST_NAME && characters.size() <= LONGEST_NAME && Trim(name) == name &&
           std::ranges::none_of(characters, IsForbidden);
}

}  // namespace backend
