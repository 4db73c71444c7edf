#pragma once
#include "engine/window/Batches.h"

namespace window {

/// Draws the interface over what is there, with one call for all of the look, one for its small pictures and one for
/// each larger.
class InterfacePainter {
public:
    InterfacePainter();
    /// Takes the interface as it is now, and returns the part of the picture that it changes.
    engine::Extent Update(ui::Interface& interface, const glm::vec2& pixels);
    void Draw();

private:
    void UsePicture(const Batches::Batch& batch, std::size_t firstIndex);
    std::unique_ptr<Texture> Upload(const ui::Image& image);
    void UploadVertices();

    Program _program;
    Batches _batches;
    Geometry _geometry;
    std::size_t _capacity = 0;  // of the indices, in rectangles
    Twins<ui::Image, Texture> _pictures;
    std::unique_ptr<Texture> _spare;  // of a picture that is gone: the next of a film has the same size
};

}  // namespace window
