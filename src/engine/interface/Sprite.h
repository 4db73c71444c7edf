#pragma once
#include "engine/interface/Element.h"

namespace ui {

/// Shows an image: stretched, sliced if the image has borders, or tiled. An object without a size takes that of the
/// image.
class Sprite : public Element {
public:
    const ImagePointer& Image() const { return _image; }
    void SetImage(ImagePointer image);
    /// Throws if there is no image of that name.
    void SetImage(std::string_view name);
    /// Shows only this part of its rectangle: (0, 0) is the lower left corner, (1, 1) the upper right one.
    void SetShown(const Rect& part);
    void Draw(Painter& painter) const override;

protected:
    void OnInjected() override;

private:
    ImagePointer _image;
    bool _tiled = false;
    glm::vec4 _shown{0, 0, 1, 1};
};

}  // namespace ui
