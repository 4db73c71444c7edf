#pragma once
#include "engine/interface/Element.h"

/// Helpers that all aligners share. They measure in the aligner's local space, so its scale and position do not matter.
namespace Novaru::Core::UI::Toolkit::Aligning {

constexpr int X = 0, Y = 1;

/// Moves the aligner to 0 along the axis and returns the rectangle to align on; logs an error if there is none.
std::optional<ui::Rect> Begin(engine::SceneObject& aligner, const engine::SceneObject* alignOn, int axis);
void Move(engine::SceneObject& object, int axis, float by);

}  // namespace Novaru::Core::UI::Toolkit::Aligning
