#pragma once
#include "game/ui/animation/AnimUIComponent.h"

namespace AnimUI::AnimUIComponentFactory {

/// The player of a mode, by its name; none for any other name.
std::unique_ptr<IAnimation> CreateComponent(std::string_view mode);

}  // namespace AnimUI::AnimUIComponentFactory
