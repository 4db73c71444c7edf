#pragma once
#include "engine/interface/Element.h"

namespace engine {

/// Shows pictures that are made at run time, such as a video's: in its object's middle, as large as fits, with their
/// own proportions.
class RenderTexture final : public ui::Element {
public:
    /// None before the first one.
    const ui::ImagePointer& Picture() const { return _picture; }
    void SetPicture(ui::ImagePointer picture);
    void Draw(ui::Painter& painter) const override;

private:
    ui::ImagePointer _picture;
};

}  // namespace engine
