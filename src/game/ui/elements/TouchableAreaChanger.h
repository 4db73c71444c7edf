#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"

/// Sits on a page that leaves the hangar's showcase in view, so that swipes turn what stands there. It announces that
/// the touchable area has changed whenever its object is shown or hidden.
class TouchableAreaChanger : public engine::Component {
protected:
    void OnEnabled() override { Announce(); }
    void OnDisabled() override { Announce(); }

private:
    void Announce();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
};
