#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"

/// Tells the game that what can be touched has changed, whenever its object comes or goes.
class TouchableAreaChanger : public engine::Component {
protected:
    void OnEnabled() override { Announce(); }
    void OnDisabled() override { Announce(); }

private:
    void Announce();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
};
