#include "engine/interface/controls/Button.h"

#include "engine/interface/Batch.h"
#include "engine/interface/Easing.h"

COMPONENT(ui::Button, _lip, _face, _content, _cutouts, _kind);
COMPONENT(ui::Toggle, _on, _off, _kindOn, _isOn, _change);
COMPONENT(ui::ToggleGroup, _index, _change);

namespace ui {

static constexpr float PRESS_DEPTH = 6, PRESS_SECONDS = .06f, RELEASE_SECONDS = .12f;
static constexpr float HOVER_WHITE = .18f;  // the share of white in a face under the mouse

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
    _face->SetColor(FaceColor(kind));
    for (const auto& cutout : _cutouts) cutout->SetColor(_face->Color());
    Element::SetColorBelow(*_content, ui::Color("on_" + kind));
}

Color Button::FaceColor(const std::string& kind) const {
    if (IsPressed()) return Color(kind + "_pressed");
    Color color(kind);
    if (!IsHovered() || !IsEnabled()) return color;
    const glm::vec3 lit = glm::mix(glm::vec3(color), glm::vec3(1), HOVER_WHITE);
    return {lit.r, lit.g, lit.b, color.a};
}

void Button::OnPress() {
    Show();
    if (!_lip) return;
    _movement.Stop();
    if (!Owner().IsActiveInScene()) return;
    _movement = IsPressed() ? MoveFace(-PRESS_DEPTH, PRESS_SECONDS) : MoveFace(0, RELEASE_SECONDS);
}

void Button::OnEnabled() {
    TouchItem::OnEnabled();
    _face->Owner().SetPosition({0, 0, 0});
}

engine::Routine Button::MoveFace(float to, float seconds) {
    float from = _face->Owner().Position().y;
    for (Easing easing(seconds); !easing.IsOver();) {
        co_await engine::NextFrame();
        _face->Owner().SetPosition({0, glm::mix(from, to, easing.Step()), 0});
    }
}

void Toggle::OnInjected() { ShowState(); }

void Toggle::ShowState() {
    Show();
    if (_on) _on->SetActive(_isOn);
    if (_off) _off->SetActive(!_isOn);
}

void Toggle::SetOn(bool isOn) {
    if (std::exchange(_isOn, isOn) == isOn) return;
    ShowState();
    _change(*this);
    onChange.Raise(this);
}

void Toggle::OnClicked() {
    auto* parent = Owner().Parent();
    auto* group = parent ? parent->Get<ToggleGroup>() : nullptr;
    if (group) group->Choose(*this);
    else SetOn(!_isOn);
}

void ToggleGroup::Choose(const Toggle& toggle) {
    auto toggles = Toggles();
    SetIndex(int(std::ranges::find(toggles, &toggle) - toggles.begin()));
}

std::vector<Toggle*> ToggleGroup::Toggles() const {
    std::vector<Toggle*> toggles;
    for (auto* child : Owner().Children())
        if (auto* toggle = child->Get<Toggle>()) toggles.push_back(toggle);
    return toggles;
}

void ToggleGroup::OnInjected() { OnReshaped(); }

void ToggleGroup::OnReshaped() { Batch::Arrange(*this, engine::On<&ToggleGroup::FollowChildren>(this)); }

void ToggleGroup::FollowChildren() {
    auto toggles = Toggles();
    auto chosen = std::ranges::find(toggles, _chosen.Get());
    if (chosen != toggles.end()) _index = int(chosen - toggles.begin());
    ShowIndex(toggles);
}

void ToggleGroup::ShowIndex(const std::vector<Toggle*>& toggles) {
    _chosen = _index >= 0 && _index < std::ssize(toggles) ? toggles[std::size_t(_index)] : nullptr;
    for (Toggle* toggle : toggles) toggle->SetOn(toggle == _chosen.Get());
}

void ToggleGroup::SetIndex(int index) {
    if (std::exchange(_index, index) == index) return;
    ShowIndex(Toggles());
    _change(*this);
    onChange.Raise(this);
}

}  // namespace ui
