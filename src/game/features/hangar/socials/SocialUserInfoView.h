#pragma once
#include "engine/Engine.h"

class Avatar;
class ISocialService;
namespace ui {
class TextMesh;
}

/// The name and the picture of a network's logged-in user.
class SocialUserInfoView : public engine::Component {
public:
    void Initialize(ISocialService& service);

private:
    void SetupView();

    engine::Ref<Avatar> _avatar;
    engine::Ref<ui::TextMesh> _nameLabel;
    engine::Ref<ISocialService> _socialService;
};
