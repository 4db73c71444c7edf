/*
 * Stacks a panel's visible buttons along y, and does so again when a button is added or changes
 * state. Align picks a starting height by _alignBy, and Stack walks the list from there, so the
 * order of the list is the order on screen. While the panel is hidden, Align only sets
 * _doAlignOnEnable, and OnEnabled catches up later.
 */
#include "game/ui/alignment/VerticalPanel.h"

COMPONENT(Novaru::ButtonsPanel::VerticalPanel, _startYPos, _spaceBetweenButtons, _alignBy, _buttons);

namespace Novaru::ButtonsPanel {

static bool IsShown(const engine::Component* component) {
    return component && component->IsEnabled() && component->Owner().IsActiveInScene();
}

void VerticalPanel::OnStart() {
    for (const auto& button : _buttons)
        if (button) Follow(*button);  // including buttons added before the start
    Align();
}

void VerticalPanel::OnEnabled() {
    // The flag is cleared before the call, because Align sets it again if the panel is still
    // hidden.
    if (std::exchange(_doAlignOnEnable, false)) Align();
}

void VerticalPanel::Follow(PanelButton& button) {
    // A button added before the start comes through here twice, from AddButton and again from
    // OnStart, so the registration has to tolerate a repeat.
    button.StateChanged.AddOnce(engine::On<&VerticalPanel::OnButtonStateChanged>(this));
}

void VerticalPanel::Align() {
    if (!IsShown(this)) {
        _doAlignOnEnable = true;
        return;
    }
    if (_buttons.empty()) return;
    switch (_alignBy) {
        case AlignType::Top: return AlignByTop();
        case AlignType::Center: return AlignByCenter();
        case AlignType::Bottom: return AlignByBottom();
    }
}

/// `_startYPos` counts twice: as part of the height, and as the centre.
void VerticalPanel::AlignByCenter() { Stack((_startYPos + StackHeight()) / 2 + _startYPos - _spaceBetweenButtons, -1); }

void VerticalPanel::Stack(float y, float direction) {
    for (const auto& button : _buttons) {
        // A skipped button does not advance y, which is what closes its gap.
        if (!IsShown(button.Get())) continue;
        button->Owner().SetPosition({button->Owner().Position().x, y, 0});
        y += direction * (button->height + _spaceBetweenButtons);
    }
}

// The gap after the last button counts too: two buttons of height 40 with gaps of 10 give 100.
// With _startYPos at 0, AlignByCenter then starts at 100 / 2 - 10 = 40, and the second button
// lands at -10.
float VerticalPanel::StackHeight() const {
    float height = 0;
    for (const auto& button : _buttons)
        if (IsShown(button.Get())) height += button->height + _spaceBetweenButtons;
    return height;
}

void VerticalPanel::AddButton(PanelButton& button, int index) {
    if (std::ranges::count(_buttons, &button, &engine::Ref<PanelButton>::Get) > 0) return;
    button.Owner().SetParent(Owner(), engine::Keep::Local);
    auto count = int(_buttons.size());
    // Other indexes are clamped: in a panel of three, 7 appends and -5 inserts at the front.
    _buttons.emplace(_buttons.begin() + (index == -1 ? count : std::clamp(index, 0, count)), &button);
    Follow(button);
    Align();
}

int VerticalPanel::GetActiveButtonsCount() const {
    return int(
        std::ranges::count_if(_buttons, [](const auto& button) { return button && button->Owner().IsActive(); }));
}

}  // namespace Novaru::ButtonsPanel
