#pragma once
#include "engine/interface/Element.h"

class InterfaceElementBase;

/// Fading and blinking routines, which run until their host stops them: `_pulse = FadingRoutine(*this, _label, 2, 0);`.
/// They change only the alpha of the element's initial colour, and run on game time.
namespace MiscToolsCommon {

/// An alpha that oscillates between `minValue` and 1, with a period of pi times the interval.
float GetFadingAlpha(float interval, float minValue, float initialTime);
engine::Routine FadingRoutine(engine::Component& host, engine::Ref<ui::Element> element, float interval,
                              float minValue);

/// Alternates between hidden and shown, for `interval` seconds each.
engine::Routine BlinkingRoutine(engine::Component& host, engine::Ref<ui::Element> element, float interval);
engine::Routine BlinkingRoutine(engine::Component& host, std::shared_ptr<InterfaceElementBase> element, float interval);
/// The host must not lie on or below the object: switching that off would end the routine.
engine::Routine BlinkingRoutine(engine::Component& host, engine::Ref<engine::SceneObject> object, float interval);

/// Runs the action after a delay; a delay of 0 means the next frame.
engine::Routine DelayedExecuteRoutine(engine::Component& host, std::function<void()> action, float time = 0);
engine::Routine DelayedExecuteRoutine(engine::Component& host, std::function<void(int)> action, int value,
                                      float time = 0);

void SetSpritesAlpha(const auto& sprites, float alpha) {
    for (const auto& sprite : sprites) sprite->SetAlpha(alpha);
}

}  // namespace MiscToolsCommon
