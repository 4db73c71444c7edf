#include "engine/interface/Font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_ADVANCES_H

#include <map>
#include <stdexcept>
#include <string>

namespace ui {

#define ROBOTO "/usr/share/fonts/truetype/roboto/unhinted/RobotoCondensed-"
#define NOTO "/usr/share/fonts/opentype/noto/NotoSansCJK-"

const Font* Font::Named(std::string_view name) {
    static const auto& fonts = *new std::map<std::string_view, Font>{
        {"regular", Font({{ROBOTO "Regular.ttf", 1}, {NOTO "Regular.ttc", .92f}})},
        {"bold", Font({{ROBOTO "Bold.ttf", 1}, {NOTO "Bold.ttc", .92f}})},
        {"italic", Font({{ROBOTO "BoldItalic.ttf", 1}, {NOTO "Bold.ttc", .92f}})},
    };
    auto found = fonts.find(name);
    return found == fonts.end() ? nullptr : &found->second;
}

FT_Library Font::Library() {
    static FT_Library library = nullptr;
    if (!library && FT_Init_FreeType(&library)) throw std::runtime_error("there is no FreeType");
    return library;
}

const Glyph& Font::Find(char32_t letter) const {
    auto found = _glyphs.find(letter);
    if (found != _glyphs.end()) return found->second;
    Glyph glyph;
    for (const Source& source : _sources) {
        if (!source.face && FT_New_Face(Library(), source.path, 0, &source.face)) continue;
        auto index = FT_Get_Char_Index(source.face, letter);
        if (!index && glyph.face) continue;  // the first font draws what nobody has
        FT_Fixed advance = 0;
        FT_Get_Advance(source.face, index, FT_LOAD_NO_SCALE, &advance);
        glyph = {source.face, index, source.scale, float(advance) / float(source.face->units_per_EM) * source.scale};
        if (index) break;
    }
    if (!glyph.face) throw std::runtime_error(std::string("cannot read the font ") + _sources[0].path);
    return _glyphs[letter] = glyph;
}

bool ReadText(const Font*& font, std::string_view name) {
    font = Font::Named(name);
    return font;
}

char32_t TakeLetter(std::string_view& text) {
    auto first = static_cast<unsigned char>(text.front());
    text.remove_prefix(1);
    if (first < 0x80) return first;
    int more = first >= 0xF0 && first < 0xF8 ? 3 : first >= 0xE0 ? 2 : first >= 0xC0 ? 1 : 0;
    char32_t letter = first & (0x3F >> more);
    for (int i = 0; i < more; ++i, text.remove_prefix(1)) {
        if (text.empty() || (text.front() & 0xC0) != 0x80) return 0xFFFD;
        letter = letter << 6 | (text.front() & 0x3F);
    }
    return more && first < 0xF8 ? letter : 0xFFFD;
}

}  // namespace ui
