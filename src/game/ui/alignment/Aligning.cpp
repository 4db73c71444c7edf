/*
 * Prepares an aligner for measuring and shifts objects along one axis, leaving the other
 * coordinates alone.
 */
#include "game/ui/alignment/Aligning.h"

#include "game/common/logging/Log.h"

namespace Novaru::Core::UI::Toolkit::Aligning {

std::optional<ui::Rect> Begin(engine::SceneObject& aligner, const engine::SceneObject* alignOn, int axis) {
    if (!alignOn) {
        Analysis::Log::Error("Missing Reference 'alignOn' on object " + aligner.FullPath());
        return std::nullopt;
    }
    // The move comes before the measurement, because the rectangle is relative to the aligner and
    // a later move could make it stale.
    Move(aligner, axis, -aligner.Position()[axis]);
    return ui::RectOf(*alignOn, &aligner);
}

void Move(engine::SceneObject& object, int axis, float by) {
    glm::vec3 position = object.Position();
    position[axis] += by;
    object.SetPosition(position);
}

}  // namespace Novaru::Core::UI::Toolkit::Aligning
