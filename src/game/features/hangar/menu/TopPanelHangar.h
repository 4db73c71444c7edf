#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"

class Avatar;
class ProfileInfo;

/// Shows the player's avatar on the top panel, with the picture from the current social network once it is known.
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
