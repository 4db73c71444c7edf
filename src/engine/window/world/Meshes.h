#pragma once
#include "engine/graphics/views/Piece.h"
#include "engine/window/GlObjects.h"

namespace window {

/// The meshes that the graphics device holds, each uploaded when it is first drawn.
class Meshes {
public:
    Meshes();
    /// With the program that is in use. Only the outer side of a model's faces is drawn.
    void Draw(const engine::Piece& piece);
    void DropUnused() { _geometries.DropUnused(); }

private:
    Twins<engine::Mesh, Geometry> _geometries;
    std::unique_ptr<Geometry> _passing;  // for the meshes of effects, which last for one frame
};

}  // namespace window
