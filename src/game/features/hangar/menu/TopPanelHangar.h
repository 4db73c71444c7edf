#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"

class Avatar;

/// Lets the top panel's avatar show who the player is on the current social network.
class TopPanelHangar : public engine::Component {
protected:
    void OnWake() override;

private:
    void ScheduleAvatarUpdate();
    void UpdateAvatar();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::OptionalRef<Avatar> _avatar;
};
