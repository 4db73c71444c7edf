#pragma once
#include "engine/Engine.h"

class ISocialService;
namespace ui {
class Sprite;
class TextMesh;
}  // namespace ui

/// The button that logs the player in to one network. A waiting indicator is shown until the login has ended.
class SettingsLoginItemView : public engine::Component {
public:
    void Initialize(ISocialService& service);

    engine::Event<> LoginSucceed;

private:
    void Refresh();
    void LoginButtonClick();
    void LoginSucceeded();
    void LoginFailed();
    void OnApplicationFocus(bool hasFocus);
    engine::Flow CheckLoginAfterReturn();

    engine::Ref<engine::SceneObject> _loginGroup, _loginButton;
    std::vector<engine::Ref<ui::TextMesh>> _socialNetworkName;
    std::vector<engine::Ref<ui::Sprite>> _socialNetworkIcons;
    engine::Ref<ISocialService> _socialService;
    bool _loginRequestSended = false;
};
