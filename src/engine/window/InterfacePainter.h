#pragma once
#include "engine/window/Batches.h"

namespace window {

/// Draws the interface over what is there, with one call for all of the look and one more for each picture in it.
class InterfacePainter {
public:
    InterfacePainter();
    void Draw(ui::Interface& interface, const glm::ivec2& pixels);
    std::size_t DrawCalls() const { return _batches.batches.size(); }

private:
    void Collect(ui::Interface& interface, const glm::ivec2& pixels);

    Program _program;
    Batches _batches;
    Geometry _geometry;
    std::size_t _capacity = 0;  // of the indices, in rectangles
    std::optional<std::pair<std::uint64_t, glm::ivec2>> _collectedFor;
    Twins<ui::Image, Texture> _pictures;
};

}  // namespace window
