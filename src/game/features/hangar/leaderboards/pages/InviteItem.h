#pragma once
#include "engine/interface/Ui.h"

class ProfileInfo;

/// The row below the friends that invites more of them from the social network, for a tank of fuel.
class InviteItem : public engine::Component {
protected:
    void OnEnabled() override;

private:
    void ShowLogo();
    void LastFriendInviteChanged();
    void InviteClicked();

    engine::Inject<ProfileInfo> _profileInfo;
    engine::Ref<ui::Sprite> _platformLogo;
    engine::Ref<ui::TextMesh> _bonusValue;
    std::vector<engine::Ref<engine::SceneObject>> _bonusObjects;
};
