/*
 * Turns a mode's name into a new step animation that the caller owns and has to pass through Init
 * before playing it. A value added to AnimMode needs its own case in the switch, or it ends in the
 * final null.
 */
#include "game/ui/animation/AnimUIComponentFactory.h"

#include "game/ui/animation/StepPlayers.h"

namespace AnimUI::AnimUIComponentFactory {

std::unique_ptr<IAnimation> CreateComponent(std::string_view mode) {
    std::optional<AnimMode> known = engine::FromName<AnimMode>(mode);
    if (!known) return nullptr;
    switch (*known) {
        case AnimMode::Blink: return std::make_unique<Blink>();
        case AnimMode::GradientBlink: return std::make_unique<GradientBlink>();
        case AnimMode::Rotator: return std::make_unique<Rotator>();
        case AnimMode::Bounce: return std::make_unique<Anim::Bounce>();
        case AnimMode::Shake: return std::make_unique<Anim::Shake>();
        case AnimMode::Scaling: return std::make_unique<Scaling>();
    }
    return nullptr;
}

}  // namespace AnimUI::AnimUIComponentFactory
