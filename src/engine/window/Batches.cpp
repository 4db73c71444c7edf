#include "engine/window/Batches.h"

#include <glm/gtc/matrix_transform.hpp>
#include <glm/packing.hpp>

#include "engine/interface/Interface.h"

namespace window {

void Batches::Collect(ui::Interface& interface, const glm::vec2& pixels) {
    _pixels = pixels;
    _perUnit = pixels.x / interface.Size().x;
    for (int tries = 0, generation = -1; tries < 2 && generation != Generation(); ++tries) {
        generation = Generation();
        vertices.clear();
        batches.clear();
        for (const ui::Seen& seen : interface.WhatIsSeen()) {
            if (seen.alpha <= 0 || ui::RectOf(*seen.object).Common(seen.clip).IsEmpty()) continue;
            Begin(seen);
            for (auto* component : seen.object->Components())
                if (auto* element = dynamic_cast<ui::Element*>(component); element && element->IsEnabled())
                    element->Draw(*this);
        }
    }
}

void Batches::Begin(const ui::Seen& seen) {
    glm::mat4 toPixels = glm::translate(glm::mat4(1), glm::vec3(_pixels * .5f, 0));
    _toPixels = glm::scale(toPixels, glm::vec3(_perUnit, _perUnit, 1)) * seen.object->ToWorld();
    _scale = glm::length(glm::vec2(_toPixels[0]));
    _isUpright =
        _toPixels[0].x > 0 && _toPixels[1].y > 0 && std::abs(_toPixels[0].y) + std::abs(_toPixels[1].x) < 1e-4f;
    _alpha = seen.alpha;
    _clip = {glm::round(seen.clip.min * _perUnit + _pixels * .5f),
             glm::round(seen.clip.max * _perUnit + _pixels * .5f)};
}

static glm::vec2 Apply(const glm::mat4& matrix, const glm::vec2& point) {
    return glm::vec2(matrix * glm::vec4(point, 0, 1));
}

void Batches::Draw(const ui::ImagePointer& image, float scale, const ui::Rect& part, const ui::Rect& place,
                   const ui::Color& color) {
    glm::vec2 corner{0}, size{1}, whole{1};
    Batch batch{Source::Picture, image, 0};
    if (image->pixels.empty()) {
        glm::vec2 sharp = glm::round(image->size * scale * _scale);
        auto& entry = atlas.Find(image, glm::clamp(sharp, 1.f, Atlas::SIDE / 2.f));
        corner = entry.corner, size = entry.size, whole = glm::vec2(Atlas::SIDE);
        batch = {Source::Look, {}, 0};
    } else if (const std::optional<glm::ivec2> found = smallPictures.Find(image)) {
        corner = *found, size = image->size, whole = glm::vec2(SmallPictures::SIDE);
        batch = {Source::SmallPictures, {}, 0};
    }
    auto toTexture = [&](const glm::vec2& point) {
        glm::vec2 share = point / image->size;
        return (corner + glm::vec2(share.x, 1 - share.y) * size) / whole;
    };
    ui::Rect at = place;
    if (_isUpright) at = {glm::round(Apply(_toPixels, place.min)), glm::round(Apply(_toPixels, place.max))};
    Add(batch, at, {toTexture(part.min), toTexture(part.max)}, color);
}

void Batches::Draw(const ui::Glyph& glyph, float size, const glm::vec2& at, const ui::Color& color) {
    glm::vec2 point = _isUpright ? Apply(_toPixels, at) : glm::vec2(0);
    auto quarters = int(std::floor(point.x * 4 + .5f));
    auto& entry = atlas.Find(glyph, size * _scale, quarters & 3);
    if (entry.size.x == 0) return;
    glm::vec2 low = glm::vec2(quarters >> 2, std::round(point.y)) + glm::vec2(entry.offset);
    ui::Rect place{low, low + glm::vec2(entry.size)};
    if (!_isUpright) place = {at + place.min / _scale, at + place.max / _scale};
    glm::vec2 corner(entry.corner), end = corner + glm::vec2(entry.size);
    Add({Source::Look, {}, 0}, place,
        {glm::vec2(corner.x, end.y) / float(Atlas::SIDE), glm::vec2(end.x, corner.y) / float(Atlas::SIDE)}, color);
}

/// The place is in pixels if the object is upright, else in its own units.
void Batches::Add(const Batch& batch, ui::Rect place, ui::Rect texture, const ui::Color& color) {
    if (_isUpright) {
        ui::Rect seen = place.Common(_clip);
        if (seen.IsEmpty()) return;
        glm::vec2 perPixel = texture.Size() / place.Size();
        texture = {texture.min + (seen.min - place.min) * perPixel, texture.max + (seen.max - place.max) * perPixel};
        place = seen;
    }
    glm::vec4 faded = color;
    faded.a *= _alpha;
    auto packed = glm::packUnorm4x8(faded);
    auto corner = [&](bool isRight, bool isUpper) {
        const glm::bvec2 which(isRight, isUpper);
        return Vertex{glm::mix(place.min, place.max, which), glm::mix(texture.min, texture.max, which), packed};
    };
    const auto corners = {corner(false, false), corner(true, false), corner(true, true), corner(false, true)};
    if (_isUpright) vertices.insert(vertices.end(), corners);
    else if (texture.min == texture.max) AddTurnedFill(place, *corners.begin());
    else AddTurned(corners);
    if (batches.empty() || !batches.back().HasSourceOf(batch)) batches.push_back(batch);
    batches.back().end = vertices.size();
}

/// What is left of an outline where one of its coordinates, times the side, is at most the limit.
static std::vector<Batches::Vertex> CutOff(const std::vector<Batches::Vertex>& outline, int axis, float side,
                                           float limit) {
    std::vector<Batches::Vertex> left;
    for (std::size_t i = 0; i < outline.size(); ++i) {
        const Batches::Vertex &from = outline[i], &to = outline[(i + 1) % outline.size()];
        const float fromBeyond = from.at[axis] * side - limit, toBeyond = to.at[axis] * side - limit;
        if (fromBeyond <= 0) left.push_back(from);
        if ((fromBeyond <= 0) == (toBeyond <= 0)) continue;
        const float share = fromBeyond / (fromBeyond - toBeyond);
        const glm::vec4 color = glm::mix(glm::unpackUnorm4x8(from.color), glm::unpackUnorm4x8(to.color), share);
        left.push_back(
            {glm::mix(from.at, to.at, share), glm::mix(from.texture, to.texture, share), glm::packUnorm4x8(color)});
    }
    return left;
}

/// Clipping may leave more than four corners: then it becomes a fan of rectangles.
void Batches::AddTurned(std::vector<Vertex> outline) {
    for (Vertex& corner : outline) corner.at = Apply(_toPixels, corner.at);
    for (int axis : {0, 1}) outline = CutOff(CutOff(outline, axis, 1, _clip.max[axis]), axis, -1, -_clip.min[axis]);
    for (std::size_t i = 2; i < outline.size(); i += 2)
        vertices.insert(vertices.end(),
                        {outline[0], outline[i - 1], outline[i], outline[std::min(i + 1, outline.size() - 1)]});
}

/// An area of one colour has no soft rim in its image, so it gets one, a pixel wide: else its edges would show steps.
void Batches::AddTurnedFill(const ui::Rect& place, const Vertex& fill) {
    constexpr std::uint32_t WITHOUT_ALPHA = 0x00FFFFFF;
    const glm::vec2 middle = (place.min + place.max) * .5f, half = place.Size() * .5f;
    const glm::mat2 axes(_toPixels);
    const float pixelsPerArea = std::abs(glm::determinant(axes));
    if (pixelsPerArea == 0) return;
    const glm::vec2 rim = glm::min(glm::vec2(glm::length(axes[1]), glm::length(axes[0])) * .5f / pixelsPerArea, half);
    std::vector<Vertex> inner, outer;
    for (const glm::vec2& side : {glm::vec2(-1, -1), glm::vec2(1, -1), glm::vec2(1, 1), glm::vec2(-1, 1)}) {
        inner.push_back({middle + side * (half - rim), fill.texture, fill.color});
        outer.push_back({middle + side * (half + rim), fill.texture, fill.color & WITHOUT_ALPHA});
    }
    AddTurned(inner);
    for (std::size_t i = 0, last = inner.size() - 1; i < inner.size(); last = i++)
        AddTurned({inner[last], outer[last], outer[i], inner[i]});
}

}  // namespace window
