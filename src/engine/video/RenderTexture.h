#pragma once
#include "engine/interface/Element.h"

namespace engine {

/// Shows the pictures that somebody draws into it while the game runs: in its object's middle, as large as fits, and
/// always in their own shape.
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
