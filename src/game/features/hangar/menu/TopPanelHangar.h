#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"

class Avatar;
class ProfileInfo;

/// Lets the top panel's avatar show the player, and later who they are on the current social network.
class TopPanelHangar : public engine::Component {
protected:
    void OnWake() override;
    void OnStart() override;

private:
    void ScheduleAvatarUpdate();
    void UpdateAvatar();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::OptionalRef<Avatar> _avatar;
};
