#include "engine/interface/Button.h"

COMPONENT(ui::Button, _lip, _face, _content, _kind);
COMPONENT(ui::Toggle, _on, _kindOn, _isOn, _change);
COMPONENT(ui::ToggleGroup, _index, _change);

namespace ui {

static constexpr float PRESS_DEPTH = 6;

void Button::SetKind(std::string kind) {
    _kind = std::move(kind);
    Show();
}

void Button::SetEnabled(bool enabled) {
    TouchItem::SetEnabled(enabled);
    Show();
}

void Button::Show() {
    std::string kind = KindNow();
    if (_lip) _lip->SetColor(ui::Color(kind + "_lip"));
    _face->SetColor(ui::Color(IsPressed() ? kind + "_pressed" : kind));
    _face->Owner().SetPosition({0, IsPressed() && _lip ? -PRESS_DEPTH : 0, 0});
    Element::SetColorBelow(*_content, ui::Color("on_" + kind));
}

void Toggle::OnInjected() {
    Button::OnInjected();
    if (_on) _on->SetActive(_isOn);
}

void Toggle::SetOn(bool isOn) {
    if (std::exchange(_isOn, isOn) == isOn) return;
    Show();
    if (_on) _on->SetActive(isOn);
    _change(*this);
    onChange.Raise(this);
}

void Toggle::OnClicked() {
    auto* parent = Owner().Parent();
    auto* group = parent ? parent->Get<ToggleGroup>() : nullptr;
    if (!group) return SetOn(!_isOn);
    auto toggles = group->Toggles();
    group->SetIndex(int(std::ranges::find(toggles, this) - toggles.begin()));
}

std::vector<Toggle*> ToggleGroup::Toggles() const {
    std::vector<Toggle*> toggles;
    for (auto* child : Owner().Children())
        if (auto* toggle = child->Get<Toggle>()) toggles.push_back(toggle);
    return toggles;
}

void ToggleGroup::OnInjected() { OnReshaped(); }

void ToggleGroup::OnReshaped() {
    auto toggles = Toggles();
    for (std::size_t i = 0; i < toggles.size(); ++i) toggles[i]->SetOn(int(i) == _index);
}

void ToggleGroup::SetIndex(int index) {
    if (std::exchange(_index, index) == index) return;
    OnReshaped();
    _change(*this);
    onChange.Raise(this);
}

}  // namespace ui
