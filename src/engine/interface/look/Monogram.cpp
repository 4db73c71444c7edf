#include "engine/interface/look/Monogram.h"

#include <memory>
#include <string>

#include <fontconfig/fontconfig.h>
#include <ft2build.h>
#include FT_FREETYPE_H

#include "engine/text/Strings.h"

namespace ui {

namespace {

std::string FindFontFile() {
    using Pattern = std::unique_ptr<FcPattern, decltype(&FcPatternDestroy)>;
    const Pattern wanted(FcNameParse(reinterpret_cast<const FcChar8*>("Roboto Condensed:bold")), FcPatternDestroy);
    FcConfigSubstitute(nullptr, wanted.get(), FcMatchPattern);
    FcDefaultSubstitute(wanted.get());
    FcResult result{};
    const Pattern found(FcFontMatch(nullptr, wanted.get(), &result), FcPatternDestroy);
    FcChar8* file = nullptr;
    if (!found || FcPatternGetString(found.get(), FC_FILE, 0, &file) != FcResultMatch) return {};
    return reinterpret_cast<const char*>(file);
}

std::uint32_t Whitened(std::uint32_t color, std::uint32_t coverage) {
    for (const int shift : {0, 8, 16}) color += ((255 - (color >> shift & 255)) * coverage / 255) << shift;
    return color;
}

void Stamp(Pixels& picture, const FT_Bitmap& letter, int left, int top) {
    for (int row = 0; row < int(letter.rows); ++row)
        for (int column = 0; column < int(letter.width); ++column) {
            const int x = left + column, y = top + row;
            const std::size_t place = std::size_t(y) * picture.width + x;
            if (x < 0 || y < 0 || x >= picture.width || place >= picture.colors.size()) continue;
            std::uint32_t& color = picture.colors[place];
            color = Whitened(color, letter.buffer[row * letter.pitch + column]);
        }
}

}  // namespace

/// The interface's fonts belong to the main thread, so this opens the file with a library of its own.
void PaintLine(Pixels& picture, std::string_view text, int height, const glm::ivec2& middle) {
    static const std::string FONT_FILE = FindFontFile();
    FT_Library library = nullptr;
    if (FT_Init_FreeType(&library)) return;
    const std::unique_ptr<FT_LibraryRec_, decltype(&FT_Done_FreeType)> owner(library, FT_Done_FreeType);
    FT_Face face = nullptr;
    if (FT_New_Face(library, FONT_FILE.c_str(), 0, &face) || FT_Set_Pixel_Sizes(face, 0, unsigned(height))) return;

    const std::u32string characters = engine::ToCharacters(text);
    const auto advance = [face] { return int(face->glyph->advance.x / 64); };
    int width = 0;
    for (const char32_t letter : characters)
        if (!FT_Load_Char(face, letter, FT_LOAD_DEFAULT)) width += advance();
    int left = middle.x - width / 2;
    for (const char32_t letter : characters) {
        if (FT_Load_Char(face, letter, FT_LOAD_RENDER | FT_LOAD_NO_BITMAP)) continue;
        Stamp(picture, face->glyph->bitmap, left + face->glyph->bitmap_left, middle.y - face->glyph->bitmap_top);
        left += advance();
    }
}

Pixels PaintMonogram(std::string_view letters, std::uint32_t background, int side) {
    Pixels square{side, std::vector(std::size_t(side) * side, background)};
    PaintLine(square, letters, side / 2, {side / 2, side * 68 / 100});
    return square;
}

}  // namespace ui
