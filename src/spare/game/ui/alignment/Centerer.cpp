/*
 * Moves a group of objects as one block, so that the centre of their joint extent lands on the
 * owner's position. The extent is measured first; then one shift is added to each object, which
 * keeps their spacing.
 */
#include "game/ui/alignment/Centerer.h"

#include "engine/graphics/MeshRenderer.h"
#include "engine/interface/Element.h"

COMPONENT(Centerer, _renderers, AlignObjects);

namespace {

engine::Extent ExtentOf(const engine::SceneObject& object) {
    if (const auto* model = object.Get<engine::MeshRenderer>()) return model->WorldExtent();
    const ui::Rect rect = ui::RectOf(object);
    return {{rect.min, 0}, {rect.max, 0}};
}

}  // namespace

void Centerer::AlignObjects() {
    const glm::vec3 shift = Owner().WorldPosition() - CalcCenter();
    for (const auto& object : _renderers) object->SetWorldPosition(object->WorldPosition() + shift);
}

glm::vec3 Centerer::CalcCenter() const {
    engine::Extent all;
    for (const auto& object : _renderers) all.Include(ExtentOf(*object));
    // Taking z from the owner makes the shift's z zero, so depths stay as they are. In x, an
    // extent from 2 to 6 has its centre at 4, and an owner at 10 gives a shift of 6.
    return all.IsEmpty() ? glm::vec3(0) : glm::vec3(glm::vec2(all.Center()), Owner().WorldPosition().z);
}
