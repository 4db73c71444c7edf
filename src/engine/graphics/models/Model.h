#pragma once
#include "engine/graphics/models/Material.h"
#include "engine/graphics/models/Mesh.h"
#include "engine/graphics/models/Shapes.h"

namespace engine {

/// Whether a model has the finely cut edges and round sides that show from nearby. From afar it looks the same without
/// them, and has up to half the triangles.
enum class Detail { Near, Far };

/// A thing made of simple shapes whose colours have names. assets/models/README.md says how its text is written.
class Model {
public:
    /// A colour by its name, as it is unless a material knows the name, and how it is varied.
    struct Paint {
        std::string name;
        ui::Color color;
        float lightness = 0;  // -1 is black, 1 white
        bool glows = false;
    };
    struct Part {
        shapes::Shape shape;
        Paint paint;
        bool isSolid = false;  // such a part is a collider's piece, and is not drawn
    };

    /// The shared model of "models/<name>.model"; none if there is none. A faulty text throws.
    static std::shared_ptr<const Model> Load(std::string_view name);
    Model(std::string name, std::string_view text);

    const std::string& Name() const { return _name; }
    /// Its triangles with these colours in place of its own. Equal colours share one copy.
    MeshPointer MeshIn(const Colors& colors, Detail detail = Detail::Near) const;
    /// The convex shapes of the rows that are marked as solid.
    const std::vector<shapes::Shape>& Solids() const { return _solids; }

private:
    struct Look {
        Colors colors;
        Detail detail;
        bool operator==(const Look&) const = default;
    };
    const std::vector<Part>& Parts(Detail detail) const;

    std::string _name, _text;
    std::vector<Part> _parts;
    mutable std::vector<Part> _farParts;  // read when they are first needed
    std::vector<shapes::Shape> _solids;
    mutable std::vector<std::pair<Look, std::weak_ptr<const Mesh>>> _meshes;
};
using ModelPointer = std::shared_ptr<const Model>;
/// In scene texts: its name, or "none".
bool ReadText(ModelPointer& model, std::string_view name);

}  // namespace engine
