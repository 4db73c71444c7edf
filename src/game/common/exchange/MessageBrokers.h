#pragma once
#include "game/common/exchange/MessageBrokerCommon.h"

/// The global broker and the hangar's, which are independent of each other. Their messages are in messages/.
namespace Novaru::Exchange {

/// The interface that features inject for application-wide messages.
class IMessageBrokerGlobal : public MessageBrokerCommon {
protected:
    explicit IMessageBrokerGlobal(std::vector<std::string> debugMessages)
        : MessageBrokerCommon(std::move(debugMessages)) {}
};

/// The interface that hangar objects inject for the messages of their buttons and pages.
class IMessageBrokerHangar : public MessageBrokerCommon {
protected:
    explicit IMessageBrokerHangar(std::vector<std::string> debugMessages)
        : MessageBrokerCommon(std::move(debugMessages)) {}
};

/// The broker that lives for the whole run.
class MessageBrokerGlobal final : public IMessageBrokerGlobal {
public:
    explicit MessageBrokerGlobal(std::vector<std::string> debugMessages = {})
        : IMessageBrokerGlobal(std::move(debugMessages)) {}
};

/// The broker of the hangar.
class MessageBrokerHangar final : public IMessageBrokerHangar {
public:
    explicit MessageBrokerHangar(std::vector<std::string> debugMessages = {})
        : IMessageBrokerHangar(std::move(debugMessages)) {}
};

}  // namespace Novaru::Exchange
