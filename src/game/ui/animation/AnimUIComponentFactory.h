#pragma once
#include "game/ui/animation/AnimUIComponent.h"

namespace AnimUI::AnimUIComponentFactory {

/// Creates the animation for a mode's name; returns null for an unknown name.
std::unique_ptr<IAnimation> CreateComponent(std::string_view mode);

}  // namespace AnimUI::AnimUIComponentFactory
