#pragma once
#include <map>
#include <optional>

#include "engine/interface/look/Image.h"
#include "engine/window/GlObjects.h"

namespace window {

/// One texture for all small pictures, such as the players' avatars: a list of them is then drawn with one call. Each
/// is copied into it when it is first seen.
class SmallPictures {
public:
    /// The longest side, in pixels.
    static constexpr int LARGEST = 50;
    /// Of the texture. It has room for 576 pictures.
    static constexpr int SIDE = 24 * (LARGEST + 2);

    /// The upper left corner in the texture. None for a larger picture.
    std::optional<glm::ivec2> Find(const ui::ImagePointer& picture);
    /// Changes when the texture was full and has been emptied. Corners that were found before are then invalid.
    int Generation() const { return _generation; }
    void Use() const { _texture->Use(); }

private:
    glm::ivec2 Add(const ui::Image& picture);

    std::unique_ptr<Texture> _texture;
    std::map<std::weak_ptr<const ui::Image>, glm::ivec2, std::owner_less<>> _corners;
    int _generation = 0, _count = 0;
};

}  // namespace window
