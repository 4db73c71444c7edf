/*
 * Declares the probe as one public coroutine over two private transports, which share the address
 * lookup and the reading of the response.
 */
#pragma once
#include "game/state/network/Services.h"
#include "game/state/network/selection/TestServerResult.h"

namespace engine {
// A forward declaration is enough, since the response is only passed by reference here.
struct HttpResponse;
}

namespace Novaru::Core::Network {

/// Probes a game server: whether it answers, how fast, and in which realtime regions it plays. A probe never throws.
class ServerTester : public engine::Service {
public:
    // The coroutine holds its own shared pointer, so the record outlives a list that is replaced
    // during the wait. The server must not be null.
    engine::Task<TestServerResult> TestServerInternal(std::shared_ptr<ServerInfo> server, engine::CancelToken token);

private:
    // May throw, as may the other transport; TestServerInternal turns that into a result.
    engine::Task<TestServerResult> TestServerHTTPClientInternal(std::shared_ptr<ServerInfo> server,
                                                                engine::CancelToken token);
    engine::Task<TestServerResult> TestServerEngineWebInternal(std::shared_ptr<ServerInfo> server,
                                                               engine::CancelToken token);
    std::string AddressThroughReverseProxy(const ServerInfo& server) const;
    TestServerResult ProcessResponse(const ServerInfo& server, const std::string& address, double elapsedSeconds,
                                     const engine::HttpResponse& response) const;

    engine::Inject<Proxy::NetworkProxy> _networkProxy;
    engine::Inject<NetworkOptions> _options;
};

}  // namespace Novaru::Core::Network
