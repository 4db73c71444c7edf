#include "engine/window/Frame.h"

#include <glm/packing.hpp>

namespace window {

namespace {
/// Blending leaves colours multiplied by their alpha.
std::uint32_t Plain(std::uint32_t pixel) {
    const glm::vec4 color = glm::unpackUnorm4x8(pixel);
    return color.a == 0 ? 0 : glm::packUnorm4x8({glm::vec3(color) / color.a, color.a});
}
}  // namespace

bool Frame::Update(std::vector<engine::View> views, ui::Interface& interface) {
    engine::Extent changed = _world.Update(std::move(views));
    changed.Include(_interface.Update(interface, _format.pixels));
    if (changed.IsEmpty()) return false;

    const OnlyWithin part(changed, _picture);
    _world.Picture().CopyTo(_picture);
    _interface.Draw();
    return true;
}

std::vector<std::uint32_t> Frame::ReadPixels() const {
    const glm::ivec2 size = _picture.Size();
    std::vector<std::uint32_t> pixels(std::size_t(size.x) * std::size_t(size.y));
    _picture.Use();
    glReadPixels(0, 0, size.x, size.y, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    for (auto upper = pixels.begin(), lower = pixels.end() - size.x; upper < lower; upper += size.x, lower -= size.x)
        std::swap_ranges(upper, upper + size.x, lower);
    if (_format.isTransparent) std::ranges::transform(pixels, pixels.begin(), Plain);
    return pixels;
}

}  // namespace window
