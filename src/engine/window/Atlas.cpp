#include "engine/window/Atlas.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

namespace window {

Atlas::Atlas() {
    Use();
    glTexImage2D(GL_TEXTURE_2D, 0, GL_R8, SIDE, SIDE, 0, GL_RED, GL_UNSIGNED_BYTE, nullptr);
    const GLint WHITE[] = {GL_ONE, GL_ONE, GL_ONE, GL_RED};
    glTexParameteriv(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_RGBA, WHITE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
}

/// With an empty rim, so that neighbours do not shine in where it is drawn turned or scaled.
Atlas::Entry Atlas::Add(const glm::ivec2& size, const std::uint8_t* pixels, int pitch) {
    glm::ivec2 whole = size + 2;
    if (whole.x > SIDE || whole.y > SIDE) return {};
    if (_next.x + whole.x > SIDE) _next = {0, _next.y + std::exchange(_rowHeight, 0)};
    if (_next.y + whole.y > SIDE) {
        _entries.clear();
        _next = {0, 0};
        _rowHeight = 0;
        ++_generation;
    }
    std::vector<std::uint8_t> rimmed(std::size_t(whole.x * whole.y));
    for (int y = 0; y < size.y; ++y)
        std::copy_n(pixels + std::ptrdiff_t(y) * pitch, size.x, &rimmed[std::size_t(y + 1) * whole.x + 1]);
    Use();
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, 0, _next.x, _next.y, whole.x, whole.y, GL_RED, GL_UNSIGNED_BYTE, rimmed.data());
    Entry entry{_next + 1, size, {0, 0}};
    _next.x += whole.x;
    _rowHeight = std::max(_rowHeight, whole.y);
    return entry;
}

const Atlas::Entry& Atlas::Find(const ui::Glyph& glyph, float pixels, int fraction) {
    auto size = int(std::lround(pixels * glyph.scale * 64));
    Key key{glyph.face, int(glyph.index), size, fraction};
    auto found = _entries.find(key);
    if (found != _entries.end()) return found->second;
    FT_Set_Char_Size(glyph.face, 0, size, 72, 72);
    FT_Load_Glyph(glyph.face, glyph.index, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP);
    FT_GlyphSlot slot = glyph.face->glyph;
    FT_Outline_Translate(&slot->outline, FT_Pos(fraction) * 16, 0);
    FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL);
    FT_Bitmap& bitmap = slot->bitmap;
    Entry entry = Add({bitmap.width, bitmap.rows}, bitmap.buffer, bitmap.pitch);
    entry.offset = {slot->bitmap_left, slot->bitmap_top - int(bitmap.rows)};
    return _entries[key] = entry;
}

const Atlas::Entry& Atlas::Find(const ui::ImagePointer& image, const glm::ivec2& pixels) {
    Key key{image.get(), pixels.x, pixels.y, 0};
    auto found = _entries.find(key);
    if (found != _entries.end()) return found->second;
    std::vector<FT_Vector> points;
    std::vector<short> ends;
    for (auto& polygon : image->polygons) {
        for (glm::vec2 point : polygon) {
            point *= glm::vec2(pixels) / image->size * 64.f;
            points.push_back({std::lround(point.x), std::lround(point.y)});
        }
        ends.push_back(short(points.size() - 1));
    }
    std::vector<char> tags(points.size(), FT_CURVE_TAG_ON);
    FT_Outline outline{.points = points.data(), .flags = FT_OUTLINE_EVEN_ODD_FILL};
    // The signs of these differ between FreeType's versions.
    outline.n_contours = decltype(outline.n_contours)(ends.size());
    outline.n_points = decltype(outline.n_points)(points.size());
    outline.contours = reinterpret_cast<decltype(outline.contours)>(ends.data());
    outline.tags = reinterpret_cast<decltype(outline.tags)>(tags.data());
    std::vector<std::uint8_t> buffer(std::size_t(pixels.x) * std::size_t(pixels.y));
    FT_Bitmap bitmap{.rows = unsigned(pixels.y),
                     .width = unsigned(pixels.x),
                     .pitch = pixels.x,
                     .buffer = buffer.data(),
                     .num_grays = 256,
                     .pixel_mode = FT_PIXEL_MODE_GRAY,
                     .palette_mode = 0,
                     .palette = nullptr};
    FT_Library library = ui::Font::Library();
    FT_Outline_Get_Bitmap(library, &outline, &bitmap);
    return _entries[key] = Add(pixels, buffer.data(), pixels.x);
}

}  // namespace window
