#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/models/ModelText.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "game/features/battle/maps/Map.h"

using namespace engine;

/// Stops the battle camera's lens, and nothing else, at what hangs over the soldiers' heads without being solid:
/// awnings, eaves and the crowns of trees. From in or behind them a player would see nothing else.
class Overhangs : public Collider {
protected:
    void OnStart() override;
    Bounds BoundsIn(const glm::mat4& toWorld) const override;
    std::size_t PieceCount() const override { return _shapes.size(); }
    void Shape(Convex& piece, std::size_t index, const glm::mat4& toWorld) const override;

private:
    bool Counts(const Extent& extent) const;

    std::vector<shapes::Shape> _shapes;  // in the world
    Extent _extent;
};

COMPONENT(Overhangs);

namespace {
constexpr float CLEARANCE = 1.9f;  // metres above the floor; what begins lower stands beside the soldiers
constexpr float HIGHEST = 6;       // the same; higher up no lens gets
constexpr float LEAST_AREA = .4f;  // square metres; a smaller one does not fill the picture

Extent ExtentOf(const shapes::Shape& shape) {
    Extent extent;
    for (const shapes::Polygon& face : shape)
        for (const glm::vec3& corner : face) extent.Include(corner);
    return extent;
}

/// What a model shows, but for its solid rows, whose cut edges reach as far as the solid does.
std::vector<shapes::Shape> OpenShapesOf(const Model& model) {
    std::vector<Model::Part> parts =
        ModelText::Read(model.Name(), ModelText::Find(model.Name()).value_or(""), Detail::Far);
    std::vector<Extent> solids;
    for (const Model::Part& part : parts)
        if (part.isSolid) solids.push_back(ExtentOf(part.shape));
    std::vector<shapes::Shape> shapes;
    for (Model::Part& part : parts)
        if (!part.isSolid && std::ranges::find(solids, ExtentOf(part.shape)) == solids.end())
            shapes.push_back(std::move(part.shape));
    return shapes;
}
}  // namespace

void Overhangs::OnStart() {
    std::map<const Model*, std::vector<shapes::Shape>> open;
    std::vector<shapes::Shape> found;
    for (const MeshRenderer* renderer : Map::LevelObjectsRoot()->GetAllBelow<MeshRenderer>()) {
        if (!renderer->IsStill() || !renderer->Model()) continue;
        const auto [known, isNew] = open.try_emplace(renderer->Model().get());
        if (isNew) known->second = OpenShapesOf(*renderer->Model());
        const glm::mat4 place = renderer->Owner().ToWorld();
        for (shapes::Shape shape : known->second) {
            for (shapes::Polygon& face : shape)
                for (glm::vec3& corner : face) corner = place * glm::vec4(corner, 1);
            const Extent extent = ExtentOf(shape);
            if (!Counts(extent)) continue;
            found.push_back(std::move(shape));
            _extent.Include(extent);
        }
    }
    Change(_shapes, found);
}

bool Overhangs::Counts(const Extent& extent) const {
    const glm::vec3 size = extent.Size(), middle = extent.Center();
    if (std::max({size.x * size.y, size.y * size.z, size.z * size.x}) < LEAST_AREA) return false;
    const auto floor = Physics::Current().Raycast({middle.x, extent.min.y, middle.z}, {0, -1, 0}, HIGHEST,
                                                  LayerMask::Of({"Terrain"}), Triggers::Ignore);
    return floor && floor->distance >= CLEARANCE;
}

Bounds Overhangs::BoundsIn(const glm::mat4& toWorld) const {
    return _extent.IsEmpty() ? Bounds{toWorld[3]} : Bounds::Between(_extent.min, _extent.max);
}

void Overhangs::Shape(Convex& piece, std::size_t index, const glm::mat4&) const {
    piece.Clear();
    for (const shapes::Polygon& face : _shapes[index]) piece.AddFace(face, glm::mat4(1));
}
