#include "engine/interface/look/FontFile.h"

#include <fontconfig/fontconfig.h>
#include <ft2build.h>
#include <hb.h>
#include FT_FREETYPE_H
#include FT_ADVANCES_H

#include <map>
#include <stdexcept>

#include "engine/core/Log.h"

namespace ui {

namespace {
template <class T> using Held = std::unique_ptr<T, void (*)(T*)>;

/// Where a font lies: some files hold several.
struct Location {
    std::string path;
    int index = 0;
};

std::string TextOf(const FcPattern& pattern, const char* property) {
    FcChar8* text = nullptr;
    return FcPatternGetString(&pattern, property, 0, &text) == FcResultMatch ? reinterpret_cast<char*>(text) : "";
}

Location Locate(const std::string& family, const std::string& style) {
    static const Held<FcConfig> installed(FcInitLoadConfigAndFonts(), FcConfigDestroy);
    std::string name = family + ":style=" + style;
    Held<FcPattern> wanted(FcNameParse(reinterpret_cast<const FcChar8*>(name.c_str())), FcPatternDestroy);
    FcConfigSubstitute(installed.get(), wanted.get(), FcMatchPattern);
    FcDefaultSubstitute(wanted.get());
    FcResult result;
    Held<FcPattern> found(FcFontMatch(installed.get(), wanted.get(), &result), FcPatternDestroy);
    if (!found) throw std::runtime_error("no font at all is installed, not even in place of " + family);

    if (std::string given = TextOf(*found, FC_FAMILY); given != family)
        engine::LogWarning("The font {} {} is not installed: {} stands in", family, style, given);
    Location location{TextOf(*found, FC_FILE)};
    FcPatternGetInteger(found.get(), FC_INDEX, 0, &location.index);
    return location;
}
}  // namespace

const FontFile& FontFile::Named(const std::string& family, const std::string& style) {
    static std::map<std::pair<std::string, std::string>, FontFile> files;
    return files.try_emplace({family, style}, family, style).first->second;
}

FT_Library FontFile::Library() {
    static FT_Library library = nullptr;
    if (!library && FT_Init_FreeType(&library)) throw std::runtime_error("there is no FreeType");
    return library;
}

FontFile::FontFile(const std::string& family, const std::string& style) {
    auto [path, index] = Locate(family, style);
    if (FT_New_Face(Library(), path.c_str(), index, &_face)) throw std::runtime_error("cannot read the font " + path);
    Held<hb_blob_t> bytes(hb_blob_create_from_file(path.c_str()), hb_blob_destroy);
    Held<hb_face_t> face(hb_face_create(bytes.get(), unsigned(index)), hb_face_destroy);
    _shaper.reset(hb_font_create(face.get()), hb_font_destroy);
}

std::uint32_t FontFile::IndexOf(char32_t letter) const { return FT_Get_Char_Index(_face, letter); }

float FontFile::Advance(std::uint32_t index) const {
    FT_Fixed advance = 0;
    FT_Get_Advance(_face, index, FT_LOAD_NO_SCALE, &advance);
    return float(advance) / float(_face->units_per_EM);
}

float FontFile::Kerning(char32_t first, char32_t second) const {
    auto [entry, isNew] = _kernings.try_emplace(std::uint64_t(first) << 32 | second);
    if (isNew) entry->second = Shape(first, second);
    return entry->second;
}

/// Today's fonts keep their pairs in a table that FreeType does not read.
float FontFile::Shape(char32_t first, char32_t second) const {
    static constexpr hb_feature_t NO_LIGATURES{HB_TAG('l', 'i', 'g', 'a'), 0, 0, HB_FEATURE_GLOBAL_END};
    const std::uint32_t pair[] = {first, second};
    Held<hb_buffer_t> buffer(hb_buffer_create(), hb_buffer_destroy);
    hb_buffer_add_utf32(buffer.get(), pair, 2, 0, 2);
    hb_buffer_guess_segment_properties(buffer.get());
    hb_shape(_shaper.get(), buffer.get(), &NO_LIGATURES, 1);
    if (hb_buffer_get_length(buffer.get()) != 2) return 0;

    hb_position_t kerned = hb_buffer_get_glyph_positions(buffer.get(), nullptr)->x_advance;
    hb_codepoint_t glyph = hb_buffer_get_glyph_infos(buffer.get(), nullptr)->codepoint;
    return float(kerned - hb_font_get_glyph_h_advance(_shaper.get(), glyph)) / float(_face->units_per_EM);
}

}  // namespace ui
