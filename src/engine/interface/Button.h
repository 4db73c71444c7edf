#pragma once
#include "engine/interface/Sprite.h"
#include "engine/interface/TouchItem.h"

namespace ui {

/// A plate on a darker lip. Its kind names its colours: "action" has "action", "action_lip", "action_pressed", and
/// "on_action" for what stands in its content.
class Button : public TouchItem {
public:
    const std::string& Kind() const { return _kind; }
    void SetKind(std::string kind);
    void SetEnabled(bool enabled) override;

protected:
    void OnInjected() override { Show(); }
    void OnPress() override { Show(); }
    virtual std::string KindNow() const { return IsEnabled() ? _kind : "disabled"; }
    void Show();

private:
    engine::Ref<Sprite> _lip, _face;
    engine::Ref<engine::SceneObject> _content;
    std::string _kind = "raised";
};

/// A button that is on or off. Only while it is on can its object "on" be seen.
class Toggle : public Button {
public:
    bool IsOn() const { return _isOn; }
    void SetOn(bool isOn);
    engine::Event<engine::Ref<Toggle>> onChange;

protected:
    void OnInjected() override;
    void OnClicked() override;
    std::string KindNow() const override { return _isOn && IsEnabled() ? _kindOn : Button::KindNow(); }

private:
    engine::HandlerField _change;
    engine::Ref<engine::SceneObject> _on;
    std::string _kindOn = "paper";
    bool _isOn = false;
};

/// Of the toggles among its object's children just one is on.
class ToggleGroup : public engine::Component {
public:
    std::vector<Toggle*> Toggles() const;
    int Index() const { return _index; }
    /// -1 is none. Only a new index raises the event.
    void SetIndex(int index);
    engine::Event<engine::Ref<ToggleGroup>> onChange;

protected:
    void OnInjected() override;
    void OnReshaped() override;

private:
    engine::HandlerField _change;
    int _index = -1;
};

}  // namespace ui
