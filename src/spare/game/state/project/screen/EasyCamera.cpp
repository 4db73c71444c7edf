/*
 * Copies position, rotation, field of view and orthographic size from another camera once per
 * call; it does not follow later changes.
 */
#include "game/state/project/screen/EasyCamera.h"

#include "game/common/logging/Log.h"

COMPONENT(EasyCamera);

void EasyCamera::Set(const engine::Camera& source) {
    auto* camera = Owner().Get<engine::Camera>();
    // Checked before the move, so an object without a camera stays where it is.
    if (!camera) return Novaru::Core::Analysis::Log::Error(Name() + " doesn't contain Camera component!");
    Owner().SetWorldPosition(source.Owner().WorldPosition());
    Owner().SetWorldRotation(source.Owner().WorldRotation());
    camera->SetFieldOfView(source.FieldOfView());
    camera->SetOrthographicSize(source.OrthographicSize());
}
