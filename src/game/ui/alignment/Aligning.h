#pragma once
#include "engine/interface/Element.h"

/// What all aligners do alike. They measure in the space of their own object, so its scale and place do not matter.
namespace Novaru::Core::UI::Toolkit::Aligning {

constexpr int X = 0, Y = 1;

/// Puts the aligner's object at 0 along the axis and gives the rectangle to align on. None is logged.
std::optional<ui::Rect> Begin(engine::SceneObject& aligner, const engine::SceneObject* alignOn, int axis);
void Move(engine::SceneObject& object, int axis, float by);

}  // namespace Novaru::Core::UI::Toolkit::Aligning
