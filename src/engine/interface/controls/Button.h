#pragma once
#include "engine/interface/Sprite.h"
#include "engine/interface/controls/TouchItem.h"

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
    void OnEnabled() override;
    void OnPress() override;
    void OnHover() override { Show(); }
    virtual std::string KindNow() const { return IsEnabled() ? _kind : "disabled"; }
    void Show();

private:
    Color FaceColor(const std::string& kind) const;
    engine::Routine MoveFace(float to, float seconds);

    engine::OptionalRef<Sprite> _lip;
    engine::Ref<Sprite> _face;
    engine::Ref<engine::SceneObject> _content;
    std::vector<engine::Ref<Sprite>> _cutouts;  // have the colour of the face
    std::string _kind = "raised";
    engine::Routine _movement;
};

/// A button that is on or off. Its objects "on" and "off" can be seen only then.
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
    void ShowState();

    engine::HandlerField _change;
    engine::OptionalRef<engine::SceneObject> _on, _off;
    std::string _kindOn = "paper";
    bool _isOn = false;
};

/// Of the toggles among its object's children just one is on. It stays on when others come or go.
class ToggleGroup : public engine::Component {
public:
    std::vector<Toggle*> Toggles() const;
    int Index() const { return _index; }
    /// The button that is on, or none.
    Toggle* Chosen() const { return _chosen.Get(); }
    /// -1 is none. Only a new index raises the event.
    void SetIndex(int index);
    void Choose(const Toggle& toggle);
    engine::Event<engine::Ref<ToggleGroup>> onChange;

protected:
    void OnInjected() override;
    void OnReshaped() override;

private:
    void FollowChildren();
    void ShowIndex(const std::vector<Toggle*>& toggles);

    engine::HandlerField _change;
    int _index = -1;
    engine::Ref<Toggle> _chosen;
};

}  // namespace ui
