#include "game/common/exchange/MessageBrokers.h"

namespace Novaru::Exchange {

/// Binds the broker of the whole application; the messages of its list are logged.
class MessageBrokerGlobalInstaller : public engine::Installer {
protected:
    void InstallBindings(engine::Container& container) override {
        container.Bind<MessageBrokerGlobal, IMessageBrokerGlobal>(_debugMessages);
    }

private:
    std::vector<std::string> _debugMessages;
};

/// Binds the broker of the hangar; the messages of its list are logged.
class MessageBrokerHangarInstaller : public engine::Installer {
protected:
    void InstallBindings(engine::Container& container) override {
        container.Bind<MessageBrokerHangar, IMessageBrokerHangar>(_debugMessages);
    }

private:
    std::vector<std::string> _debugMessages;
};

}  // namespace Novaru::Exchange

COMPONENT(Novaru::Exchange::MessageBrokerGlobalInstaller, _debugMessages);
COMPONENT(Novaru::Exchange::MessageBrokerHangarInstaller, _debugMessages);
