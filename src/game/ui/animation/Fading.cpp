/*
 * Builds coroutines that fade, blink or delay something and returns them to the caller.
 * FadingRoutine sets a new alpha every frame, while the blinking variants wrap their target in a
 * function and share Alternate. For elements the colour is read once at the beginning, so a colour
 * set elsewhere during the effect is overwritten.
 */
#include "game/ui/animation/Fading.h"

#include "game/ui/elements/InterfaceElementBase.h"

using engine::Component;
using engine::Ref;
using engine::Routine;

namespace {

ui::Color WithAlpha(const ui::Color& color, float alpha) { return {color.r, color.g, color.b, alpha}; }

Routine Alternate(Component&, std::function<void(bool isShown)> show, float interval) {
    // The first call hides the target, so blinking begins with the hidden phase. The loop has no
    // end of its own.
    for (bool isShown = false;; isShown = !isShown) {
        show(isShown);
        co_await engine::Seconds(interval);
    }
}

}  // namespace

float MiscToolsCommon::GetFadingAlpha(float interval, float minValue, float initialTime) {
    // Half the range, which is also the distance from its middle to 1: a minValue of .2 gives a
    // swing of .4 around .6, so the alpha runs from .2 to 1.
    const float swing = (1 - minValue) / 2;
    return 1 - swing + swing * std::cos(2 * (float(engine::Time().scaled) / interval - initialTime) + 1);
}

Routine MiscToolsCommon::FadingRoutine(Component&, Ref<ui::Element> element, float interval, float minValue) {
    const auto initialTime = float(engine::Time().scaled);
    const ui::Color color = element->Color();
    // The element can disappear during the wait; the routine then ends.
    while (element) {
        element->SetColor(WithAlpha(color, GetFadingAlpha(interval, minValue, initialTime)));
        co_await engine::NextFrame();
    }
}

Routine MiscToolsCommon::BlinkingRoutine(Component& host, Ref<ui::Element> element, float interval) {
    const auto show = [element, color = element->Color()](bool isShown) {
        // The flag converts to an alpha of 0 or 1, so a translucent element is fully opaque in its
        // shown phase.
        element->SetColor(WithAlpha(color, isShown));
    };
    return Alternate(host, show, interval);
}

Routine MiscToolsCommon::BlinkingRoutine(Component& host, std::shared_ptr<InterfaceElementBase> element,
                                         float interval) {
    const auto show = [element, color = element->GetColor()](bool isShown) {
        element->SetColor(WithAlpha(color, isShown));
    };
    return Alternate(host, show, interval);
}

Routine MiscToolsCommon::BlinkingRoutine(Component& host, Ref<engine::SceneObject> object, float interval) {
    return Alternate(host, [object](bool isShown) { object->SetActive(isShown); }, interval);
}

Routine MiscToolsCommon::DelayedExecuteRoutine(Component&, std::function<void()> action, float time) {
    co_await engine::Seconds(time);
    action();
}

Routine MiscToolsCommon::DelayedExecuteRoutine(Component& host, std::function<void(int)> action, int value,
                                               float time) {
    // Binds the value now, so the action receives it as it was at this call.
    return DelayedExecuteRoutine(host, [action = std::move(action), value] { action(value); }, time);
}
