#include "engine/window/SmallPictures.h"

namespace window {

static constexpr int SLOT = SmallPictures::LARGEST + 2, SLOTS_IN_A_ROW = SmallPictures::SIDE / SLOT;

std::optional<glm::ivec2> SmallPictures::Find(const ui::ImagePointer& picture) {
    if (const auto found = _corners.find(picture); found != _corners.end()) return found->second;
    if (picture->size.x > LARGEST || picture->size.y > LARGEST) return {};
    if (_count == SLOTS_IN_A_ROW * SLOTS_IN_A_ROW) {
        _corners.clear();
        _count = 0;
        ++_generation;
    }
    return _corners[picture] = Add(*picture);
}

/// With its outermost pixels twice, so that no neighbour shines in where it is drawn larger or turned.
glm::ivec2 SmallPictures::Add(const ui::Image& picture) {
    const glm::ivec2 size = picture.size, whole = size + 2;
    std::vector<std::uint32_t> rimmed;
    for (int y = 0; y < whole.y; ++y)
        for (int x = 0; x < whole.x; ++x) {
            const glm::ivec2 from = glm::clamp(glm::ivec2(x, y) - 1, glm::ivec2(0), size - 1);
            rimmed.push_back(picture.pixels[std::size_t(from.y) * size.x + from.x]);
        }
    if (!_texture) _texture = std::make_unique<Texture>(glm::ivec2(SIDE));
    const glm::ivec2 slot = SLOT * glm::ivec2(_count % SLOTS_IN_A_ROW, _count / SLOTS_IN_A_ROW);
    ++_count;
    _texture->Write(slot, whole, rimmed.data());
    return slot + 1;
}

}  // namespace window
