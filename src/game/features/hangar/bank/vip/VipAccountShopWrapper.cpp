#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/BankMessages.h"

/// Announces the VIP shop when it is first opened.
class VipAccountShopWrapper : public engine::Component {
protected:
    void OnStart() override { _messageBrokerGlobal->Publish(Novaru::Global::Messages::VipShopOpenMessage{}); }

private:
    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
};

COMPONENT(VipAccountShopWrapper);
