#pragma once
#include "engine/Engine.h"

class SocialNetworkGroup;
namespace platform {
class Browser;
}
namespace ui {
class Sprite;
class TextMesh;
}  // namespace ui

/// One community group: the button to join it or, for a member, to open its page.
class SettingsSocialGroupItemView : public engine::Component {
public:
    void Initialize(std::shared_ptr<SocialNetworkGroup> group);

private:
    void SetupInfo(std::string_view pictureName);
    void ShowMembership(bool isMember);
    void JoinGroupButtonClick();
    void SocialNetworkGroupJoined();
    void LinkButtonClick();

    engine::Inject<platform::Browser> _browser;
    engine::Ref<engine::SceneObject> _joinGroupRoot, _linkGroupRoot;
    std::vector<engine::Ref<ui::TextMesh>> _nameLabels;
    std::vector<engine::Ref<ui::Sprite>> _socialNetworkIcons;
    std::shared_ptr<SocialNetworkGroup> _socialNetworkGroup;
    engine::Subscription _joining;
};
