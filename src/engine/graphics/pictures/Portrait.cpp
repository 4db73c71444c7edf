#include "engine/graphics/pictures/Portrait.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/World.h"
#include "engine/interface/look/Pixels.h"

namespace engine {

namespace {
constexpr float MARGIN = 1.04f;
constexpr float SMALLEST_HALF = .001f, EYE_DISTANCE = 100;  // metres

std::shared_ptr<ui::Image> BlankImage(std::string name, const glm::ivec2& size) {
    const glm::ivec2 usable = glm::clamp(size, 1, int(ui::Pixels::LONGEST_SIDE));
    return std::make_shared<ui::Image>(
        ui::Image{.name = std::move(name),
                  .size = usable,
                  .width = usable.x,
                  .pixels = std::vector<std::uint32_t>(std::size_t(usable.x) * std::size_t(usable.y))});
}

/// Gathers the pieces of a tree in the space of its top. An outfit that has not woken has not set its material yet.
void Collect(const SceneObject& object, const glm::mat4& toTop, const Material* outfit, std::vector<Piece>& pieces) {
    if (const auto* own = object.Get<Outfit>()) outfit = own->IsWorn() ? nullptr : own->Material().get();
    for (const MeshRenderer* renderer : object.GetAll<MeshRenderer>()) {
        if (!renderer->IsEnabled() || !renderer->Model()) continue;
        Piece& piece = pieces.emplace_back(Piece::Of(*renderer, outfit ? outfit : renderer->Material().get()));
        piece.toWorld = toTop;
        piece.extent = piece.mesh->extent.Transformed(toTop);
    }
    for (const SceneObject* child : object.Children())
        if (child->IsActive()) Collect(*child, toTop * child->ToParent(), outfit, pieces);
}

Extent AroundCorners(std::span<const Piece> pieces, const glm::mat4& toCamera) {
    Extent around;
    for (const Piece& piece : pieces) {
        const glm::mat4 place = toCamera * piece.toWorld;
        for (const Mesh::Vertex& vertex : piece.mesh->vertices)
            around.Include(glm::vec3(place * glm::vec4(vertex.position, 1)));
    }
    return around;
}

/// Without perspective: fits one box into a picture of that shape, and keeps all of the other within its depth.
glm::mat4 LensFor(const Extent& framed, const Extent& whole, const glm::vec2& size) {
    const glm::vec2 needed = glm::max(glm::vec2(framed.Size()) * .5f * MARGIN, SMALLEST_HALF) / size;
    const glm::vec2 half = size * std::max(needed.x, needed.y), middle = framed.Center();
    return glm::orthoLH_NO(middle.x - half.x, middle.x + half.x, middle.y - half.y, middle.y + half.y, whole.min.z - 1,
                           whole.max.z + 1);
}
}  // namespace

ui::ImagePointer Portrait::Of(const SceneObject& object) const {
    const std::shared_ptr<ui::Image> image = BlankImage(object.Name(), size);
    std::vector<Piece> pieces;
    Collect(object, glm::mat4(1), nullptr, pieces);
    const glm::mat4 toCamera = glm::mat4_cast(glm::inverse(FromEuler(angles)));
    const Extent whole = AroundCorners(pieces, toCamera);
    if (whole.IsEmpty()) return image;

    View view{.toClip = LensFor(frame.IsEmpty() ? whole : frame.Transformed(toCamera), whole, image->size) * toCamera,
              .eye = FromEuler(angles) * glm::vec3(0, 0, -EYE_DISTANCE),
              .lighting = lighting};
    for (Piece& piece : pieces) (piece.IsBlended() ? view.translucent : view.solid).push_back(std::move(piece));
    World::Current().Order({image, std::move(view)});
    return image;
}

ui::ImagePointer Portrait::Of(const Template& model) const {
    SceneObject& copy = model.CopyTo(Scenes::Current().Store());
    const Finally removal([&] { copy.DestroyNow(); });
    return Of(copy);
}

}  // namespace engine
