#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"

class FriendToInviteList;

/// The page "VkFriendInvitation": the player's VK friends who do not play yet.
class FriendInviteListController : public engine::Component {
public:
    static inline engine::Ref<FriendInviteListController> Instance;

    void Fill();

protected:
    void OnWake() override;

private:
    void OnOkClick();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Ref<FriendToInviteList> _friendsToInvite;
    engine::Ref<engine::SceneObject> _lblNobody;
};
