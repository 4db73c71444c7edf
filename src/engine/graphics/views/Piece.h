#pragma once
#include <glm/mat4x4.hpp>
#include <glm/vec4.hpp>

#include "engine/graphics/models/Mesh.h"

namespace ui {
struct Image;
}

namespace engine {

class Material;
class MeshRenderer;

/// How the colours of a mesh are shown. A sky's and an effect's blend from corner to corner; an effect's have an alpha,
/// and its faces are seen from both sides.
enum class Shading { Lit, Unlit, Sky, Effect };

/// A pattern on the cloth of a mesh. It is laid out in the mesh's own space, and so moves with it.
struct ClothPattern {
    std::shared_ptr<const ui::Image> mask;  // none: the cloth is plain
    glm::vec2 scale{1}, offset{0};
    glm::mat4 colors{0};  // a column each for the mask's red, green and blue
    bool operator==(const ClothPattern&) const = default;
};

/// A mesh, or a part of one, that is drawn with a single call.
struct Piece {
    /// The renderer's model where it is now, in a material that need not be its own. It must have a model.
    static Piece Of(const MeshRenderer& renderer, const Material* material);
    /// A mesh that lies in the world and is made anew for each picture.
    static Piece OfEffect(Mesh mesh);
    /// Leaves out the rows of its model that are smaller than `size`, in metres of the world.
    void LeaveOutRowsBelow(float size);
    void TakeFarMesh() {
        if (farMesh) mesh = std::move(farMesh);
    }
    bool IsEmpty() const { return firstIndex >= mesh->indices.size(); }
    bool IsBlended() const { return tint.a < 1 || shading == Shading::Effect; }

    MeshPointer mesh;
    MeshPointer farMesh{};  // takes its place from afar, if there is one
    std::size_t firstIndex = 0;
    glm::mat4 toWorld{1};
    Extent extent{};  // in the world
    glm::vec4 tint{1};
    glm::vec4 glow{0};       // is added to its colours: all over with an alpha of 0, along its rim with 1
    glm::vec4 outline{0};    // its colour
    float outlineWidth = 0;  // metres
    ClothPattern pattern{};
    Shading shading = Shading::Lit;
    int layer = 0, order = 0;
    bool castsShadow = true, isStill = false;
    bool operator==(const Piece&) const = default;
};

}  // namespace engine
