#pragma once
#include "engine/Engine.h"
#include "game/state/network/requests/NetworkAnswer.h"

namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
}

/// Sends the game server's requests about squads, which it calls platoons.
class PlatoonRequests {
public:
    using NetworkError = Novaru::Core::Network::NetworkError;
    using Processor = Novaru::Core::Network::ServerSystem::INetworkProcessor;
    using Fields = std::vector<std::pair<std::string, std::string>>;
    using Answer = Novaru::Core::Network::ServerSystem::NetworkAnswer;

    static constexpr std::string_view PREFIX = "/platoons/";

    explicit PlatoonRequests(Processor& networkProcessor);

    /// The path follows the prefix. The answer's profile changes are applied before the wait ends.
    engine::Task<Answer> Send(std::string_view path, const Fields& fields) const;
    /// Tells the player why a request has failed.
    static void TellRefusal(const NetworkError& error);

private:
    engine::Ref<Processor> _networkProcessor;
};
