#include "engine/interface/look/Font.h"

#include <map>

#include "engine/interface/look/FontFile.h"
#include "engine/scene/SceneObject.h"

namespace ui {

/// A style's name in scene texts, and those of its two files.
struct Font::Style {
    const char *name, *latin, *asian;
};
const Font::Style Font::STYLES[] = {
    {"regular", "Regular", "Regular"}, {"bold", "Bold", "Bold"}, {"italic", "Bold Italic", "Bold"}};

static constexpr float ASIAN_SCALE = .92f;

static const char* AsianFamily(Script script) {
    switch (script) {
        case Script::Japanese: return "Noto Sans CJK JP";
        case Script::Korean: return "Noto Sans CJK KR";
        case Script::Vietnamese: return "Noto Sans CJK TC";  // its own letters are Latin ones
        default: return "Noto Sans CJK SC";
    }
}

const Font& Font::Of(const Style& style, Script script) {
    static std::map<std::pair<const Style*, Script>, Font> fonts;
    auto found = fonts.find({&style, script});
    if (found == fonts.end()) found = fonts.emplace(std::pair(&style, script), Font(style, script)).first;
    return found->second;
}

const Font* Font::Named(std::string_view name) {
    for (const Style& style : STYLES)
        if (name == style.name) return &Of(style, Script::Shared);
    return nullptr;
}

/// A letter is as wide in each script, so texts keep their places and only point at other glyphs.
void Font::Prefer(Script script) {
    if (std::exchange(_preferred, script) == script) return;
    for (const Style& style : STYLES) {
        const Font& font = Of(style, Script::Shared);
        for (auto& [letter, glyph] : font._glyphs) glyph = font.Look(letter);
    }
    engine::SceneObject::NoteChange();
}

FT_LibraryRec_* Font::Library() { return FontFile::Library(); }

const Font& Font::In(Script script) const { return Of(*_style, script); }

const FontFile& Font::Latin() const {
    if (!_latin) _latin = &FontFile::Named("Roboto Condensed", _style->latin);
    return *_latin;
}

const Glyph& Font::Find(char32_t letter) const {
    auto found = _glyphs.find(letter);
    return found != _glyphs.end() ? found->second : _glyphs[letter] = Look(letter);
}

/// The Latin font draws letters that no font has.
Glyph Font::Look(char32_t letter) const {
    auto from = [letter](const FontFile& file, float scale) {
        std::uint32_t index = file.IndexOf(letter);
        return Glyph{file.Face(), index, scale, file.Advance(index) * scale};
    };
    Glyph latin = from(Latin(), 1);
    if (latin.index) return latin;
    const char* family = AsianFamily(_script == Script::Shared ? _preferred : _script);
    Glyph asian = from(FontFile::Named(family, _style->asian), ASIAN_SCALE);
    return asian.index ? asian : latin;
}

float Font::Kerning(char32_t first, char32_t second) const { return Latin().Kerning(first, second); }

bool ReadText(const Font*& font, std::string_view name) {
    font = Font::Named(name);
    return font;
}

}  // namespace ui
