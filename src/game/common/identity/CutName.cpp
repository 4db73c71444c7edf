/*
 * Cleans a UTF-8 name and cuts it between characters, never inside one.
 */
#include "game/common/identity/CutName.h"

#include "engine/text/Strings.h"
#include "engine/text/Visibility.h"

namespace {
// UTF-8 continuation bytes have the form 10xxxxxx; other bytes begin a character.
bool BeginsLetter(char byte) { return (static_cast<unsigned char>(byte) & 0xC0) != 0x80; }
bool IsControl(char byte) { return static_cast<unsigned char>(byte) < ' '; }
}  // namespace

std::string CutName(std::string_view name, std::size_t letters) {
    const bool isPlain = std::ranges::all_of(name, [](char byte) { return static_cast<unsigned char>(byte) < 0x80; });
    const std::string visible =
        isPlain ? std::string(name) : engine::FromCharacters(engine::WithoutInvisible(engine::ToCharacters(name)));
    std::string line;
    for (const char byte : visible) {
        // The limit is tested before a further letter is added: with 2 letters, "abc" becomes
        // "ab…" but "ab" stays whole.
        if (BeginsLetter(byte) && letters-- == 0) return line + "…";
        line += IsControl(byte) ? ' ' : byte;
    }
    return line;
}
