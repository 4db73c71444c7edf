#pragma once

#include "engine/Engine.h"

namespace Http {
class BattleServer;
}
namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
}

namespace Novaru::Core::Battle {

/// Gives code without injection access to the game server during a battle.
class BattleSingleton : public engine::Service {
public:
    /// Null outside a battle scene.
    static inline engine::Ref<BattleSingleton> Instance;

    Network::ServerSystem::INetworkProcessor& NetworkProcessor() const { return *_networkProcessor; }
    ::Http::BattleServer& BattleServer() const { return *_battleServer; }

protected:
    void OnInjected() override { Instance = this; }
    void Dispose() override { Instance = nullptr; }

private:
    engine::Inject<Network::ServerSystem::INetworkProcessor> _networkProcessor;
    engine::Inject<::Http::BattleServer> _battleServer;
};

}  // namespace Novaru::Core::Battle
