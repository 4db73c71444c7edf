/*
 * Tests a button's rectangle against each active object of the red zone.
 */
#include "game/features/settings/layout/InterfaceAreaController.h"

#include "engine/interface/Ui.h"

COMPONENT(InterfaceAreaController, _redzone);

bool InterfaceAreaController::CheckBounds(const engine::SceneObject& button) const {
    const ui::Rect bounds = ui::RectOf(button);
    return std::ranges::none_of(_redzone, [&](const engine::Ref<engine::SceneObject>& other) {
        // The button may be in the list itself, and would always overlap itself.
        if (other.Get() == &button || !other->IsActive()) return false;
        const glm::vec2 overlap = bounds.Common(ui::RectOf(*other)).Size();
        // Ranges 0 to 10 and 15 to 20 share a size of -5, so they are apart; 0 means they touch,
        // which counts.
        return overlap.x >= 0 && overlap.y >= 0;
    });
}
