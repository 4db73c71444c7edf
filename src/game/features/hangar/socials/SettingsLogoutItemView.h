#pragma once
#include "engine/Engine.h"

class ISocialService;
class SocialUserInfoView;

/// A network's logged-in user, with the button that logs them out.
class SettingsLogoutItemView : public engine::Component {
public:
    void Initialize(ISocialService& service);

    engine::Event<> LogoutSucceed;

protected:
    void OnWake() override;

private:
    void Refresh();
    engine::Flow LogoutButtonClick();
    void LogoutSucceeded();

    engine::Ref<engine::SceneObject> _logoutGroup;
    engine::Ref<SocialUserInfoView> _socialUserInfoView;
    engine::Ref<ISocialService> _socialService;
};
