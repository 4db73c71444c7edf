#pragma once
#include "engine/interface/Element.h"

namespace ui {

/// Shows an image: stretched, sliced if the image has borders, or tiled. An object without a size takes that of the
/// image.
class Sprite : public Element {
public:
    const ImagePointer& Image() const { return _image; }
    /// Empty without an image.
    std::string ImageName() const { return _image ? _image->name : ""; }
    void SetImage(ImagePointer image);
    /// Throws if there is no image of that name.
    void SetImage(std::string_view name);
    /// Whether it keeps its corners at any size.
    bool IsSliced() const { return _image && !_tiled && Border() != glm::vec2(0); }
    /// Where it slices a picture; the look's own images have their borders in them.
    void SetBorder(const glm::vec2& border) {
        _border = border;
        engine::SceneObject::NoteChange();
    }
    /// Shows only this part of its rectangle: (0, 0) is the lower left corner, (1, 1) the upper right one.
    void SetShown(const Rect& part);
    Rect Shown() const { return {glm::vec2(_shown), {_shown.z, _shown.w}}; }
    Rect Covered() const override;
    void Draw(Painter& painter) const override;

protected:
    void OnInjected() override;
    ui::Color ColorBelow() const override;

private:
    glm::vec2 Border() const { return _image->IsPicture() ? _border : _image->border; }

    ImagePointer _image;
    glm::vec2 _border{0};  // at which it slices a picture
    bool _tiled = false;
    bool _colorByName = false;  // the icon "gold" has the palette's colour "gold"
    glm::vec4 _shown{0, 0, 1, 1};
};

}  // namespace ui
