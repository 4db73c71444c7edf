#include "game/state/network/startup/NetworkEx.h"

#include "engine/network/HttpRequest.h"
#include "engine/network/Uri.h"
#include "game/common/localization/Localizer.h"
#include "game/common/logging/legacy/ILogger.h"
#include "game/state/network/NetworkLog.h"
#include "game/state/network/proxies/NetworkProxy.h"
#include "game/state/project/IAlerts.h"

namespace Novaru::Core::Network::NetworkEx {

namespace {
const Proxy::CountryProxyConfig* ConfigInUse(const Proxy::NetworkProxy& proxy) {
    return proxy.IsEnabled() && proxy.ActiveProxyConfig() ? &*proxy.ActiveProxyConfig() : nullptr;
}
}  // namespace

std::optional<std::string> ExTryGetReverseProxyUrl(const Proxy::NetworkProxy& proxy, const std::string& serverId,
                                                   const NV::ILogger* logger) {
    const auto* config = ConfigInUse(proxy);
    const std::string* url = config ? config->ReverseProxies().Find(serverId) : nullptr;
    if (!url) return {};
    if (logger) logger->Log("[NetworkProxyEx] Using reverse proxy URL for personal cabinet: {0}", *url);
    return *url;
}

std::optional<std::string> ExTryGetPhotonProxyUrl(const Proxy::NetworkProxy& proxy) {
    const auto* config = ConfigInUse(proxy);
    if (!config || config->PhotonProxyUrl().empty()) return {};
    return config->PhotonProxyUrl();
}

void ExTryApplyProxy(const Proxy::NetworkProxy& proxy, engine::HttpProxy& handler) {
    const auto* config = ConfigInUse(proxy);
    if (!config || config->ProfileServerProxyUrl().empty()) return;
    const auto url = engine::Uri::Parse(config->ProfileServerProxyUrl());
    if (!url) return Log::Error(typeid(proxy), "The profile server proxy has no address: " + url.error(), NETWORK);
    // The password stays out of the address, which the transport quotes when it fails.
    handler = {.address = url->scheme + "://" + url->host};
    if (url->port != 0) handler.address += fmt::format(":{}", url->port);
    if (!url->user.empty()) {
        handler.user = url->user;
        handler.password = url->password;
    }
    Log::Debug(typeid(proxy), "The profile server proxy is applied.", NETWORK);
}

std::string ExGetLocalizationServerError(const Localizer& localizer, int serverError) {
    const std::string code = std::to_string(serverError);
    if (!localizer.Loaded()) return "Error " + code;
    const std::string key = "serverErrCode_" + code;
    return localizer.ContainsKey(key) ? localizer.GetText(key) : localizer.GetText("ApplicationError", code);
}

void ExNetworkErrorShow(int serverError) {
    const Localizer& localizer = *Localizer::Instance;
    const std::string text = serverError == 0 ? localizer.GetText("MB_ServerDataError")
                                              : ExGetLocalizationServerError(localizer, serverError);
    IAlerts::Current().ShowMessage(MessageBox::MessageBoxType::Info, text);
}

}  // namespace Novaru::Core::Network::NetworkEx
