#include "game/common/identity/CutName.h"

namespace {
bool BeginsLetter(char byte) { return (static_cast<unsigned char>(byte) & 0xC0) != 0x80; }
bool IsControl(char byte) { return static_cast<unsigned char>(byte) < ' '; }
}  // namespace

std::string CutName(std::string_view name, std::size_t letters) {
    std::string line;
    for (const char byte : name) {
        if (BeginsLetter(byte) && letters-- == 0) return line + "…";
        line += IsControl(byte) ? ' ' : byte;
    }
    return line;
}
