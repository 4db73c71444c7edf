/*
 * Measures the content after setting the new text, because the box height and the bar depend on
 * it: with a limit of 600, a text of 800 gets a box of 600 and a bar.
 */
#include "game/ui/elements/ScrollingText.h"

COMPONENT(ScrollingText, _label, _area, _bar, _tallest);

void ScrollingText::SetText(std::string text) {
    _label->SetText(std::move(text));
    const float height = _area->ContentLength();
    Owner().SetSize({Owner().Size().x, std::min(height, _tallest)});
    _area->GlideTo(0, 0);
    _bar->SetActive(height > _tallest);
}
