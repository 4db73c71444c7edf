#pragma once
#include "engine/Engine.h"
#include "game/features/social/vk/VKRecords.h"

class Avatar;
namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
}
namespace platform {
class Browser;
}
namespace ui {
class Sprite;
class TextMesh;
}  // namespace ui

/// One VK friend with the button that invites them. An invitation earns fuel once a day.
class FriendToInvite : public engine::Component {
public:
    void Init(const VKUser& user);
    float ItemHeight() const { return Owner().Size().y; }

private:
    engine::Flow Invite();
    void OnInviteFailed(const std::string& answer);
    void GetFuelForInvite();

    engine::Inject<Novaru::Core::Network::ServerSystem::INetworkProcessor> _networkProcessor;
    engine::Inject<platform::Browser> _browser;
    engine::Ref<ui::TextMesh> _name;
    engine::Ref<Avatar> _avatar;
    engine::Ref<ui::Sprite> _icon;  // on the button
    int _friendId = 0;
};
