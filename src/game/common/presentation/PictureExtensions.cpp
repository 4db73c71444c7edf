/*
 * Shrinks a picture by giving each new pixel the mean of the block of old pixels that it covers,
 * then points the caller to a new image of the same name.
 */
#include "game/common/presentation/PictureExtensions.h"

#include <glm/packing.hpp>

namespace NV::Extensions::TextureExtensions {
namespace {

/// The mean colour of the pixels from `from` up to but not including `to`; covers at least one pixel.
std::uint32_t MeanOf(const ui::Image& image, const glm::ivec2& from, glm::ivec2 to) {
    // A side that grows can yield an empty block: from 2 rows to 4, row 0 spans 0 to 0. Widening
    // it avoids a division by zero.
    to = glm::max(to, from + 1);
    glm::vec4 sum(0);
    for (int y = from.y; y < to.y; ++y)
        for (int x = from.x; x < to.x; ++x) sum += glm::unpackUnorm4x8(image.pixels[std::size_t(y) * image.width + x]);
    return glm::packUnorm4x8(sum / float((to.x - from.x) * (to.y - from.y)));
}

}  // namespace

void ScaleDownTexture(ui::ImagePointer& texture, int width, int height) {
    if (!texture) engine::ThrowMissing("texture");
    if (width <= 0 || height <= 0 || texture->pixels.empty()) return;
    const glm::ivec2 oldSize(texture->width, texture->pixels.size() / texture->width), newSize(width, height);
    // One side that is too large is enough to resize both: 100 x 10 becomes 50 x 20 if that is
    // asked for.
    if (width >= oldSize.x && height >= oldSize.y) return;

    std::vector<std::uint32_t> pixels;
    for (glm::ivec2 at(0); at.y < height; ++at.y)
        for (at.x = 0; at.x < width; ++at.x)
            pixels.push_back(MeanOf(*texture, at * oldSize / newSize, (at + 1) * oldSize / newSize));
    texture = ui::Image::FromPixels(texture->name, width, std::move(pixels));
}

}  // namespace NV::Extensions::TextureExtensions
