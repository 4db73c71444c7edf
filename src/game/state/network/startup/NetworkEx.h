#pragma once
#include "engine/Engine.h"

class Localizer;
namespace engine {
struct HttpProxy;
}
namespace NV {
class ILogger;
}
namespace Novaru::Core::Network::Proxy {
class NetworkProxy;
}

/// Helpers shared by requests, probes and web pages: proxy routing, and the message shown for a server error.
namespace Novaru::Core::Network::NetworkEx {

/// The reverse-proxy address of a server; none unless the proxy is in use and has one.
std::optional<std::string> ExTryGetReverseProxyUrl(const Proxy::NetworkProxy& proxy, const std::string& serverId,
                                                   const NV::ILogger* logger = nullptr);
/// The proxy address for the realtime service; none unless the proxy is in use and has one.
std::optional<std::string> ExTryGetPhotonProxyUrl(const Proxy::NetworkProxy& proxy);
/// Routes an HTTP client through the country's forward proxy, if the proxy is in use and has one.
void ExTryApplyProxy(const Proxy::NetworkProxy& proxy, engine::HttpProxy& handler);

std::string ExGetLocalizationServerError(const Localizer& localizer, int serverError);
/// Shows the player why a request failed; the code is 0 if the server sent none.
void ExNetworkErrorShow(int serverError);

}  // namespace Novaru::Core::Network::NetworkEx
