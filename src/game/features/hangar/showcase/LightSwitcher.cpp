#include "engine/Engine.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarBrokerMessages.h"

/// Lights the showcase for the soldier, or for the weapon on its stand.
class LightSwitcher : public engine::Component {
protected:
    void OnWake() override {
        _messageBrokerHangar->Subscribe<Novaru::LightSwitchMessage>(engine::On<&LightSwitcher::Switch>(this));
    }

private:
    void Switch(const Novaru::LightSwitchMessage& message) {
        _weapon->SetActive(message.IsForWeaponShop);
        _solder->SetActive(!message.IsForWeaponShop);
    }

    engine::Inject<Novaru::Exchange::IMessageBrokerHangar> _messageBrokerHangar;
    engine::Ref<engine::SceneObject> _weapon, _solder;
};

COMPONENT(LightSwitcher, _weapon, _solder);
