#pragma once
#include "realtime/Client.h"

/// Prepares the realtime client for its next connection.
namespace Novaru::Core::Ex::PhotonEx {

inline void ExApplyAppSettings(realtime::Client& client) {
    client.appId = client.settings.appId;
    client.appVersion = client.settings.appVersion;
}

inline void ExApplyProxyServerAddress(realtime::Client& client, std::string address) {
    client.proxyServerAddress = std::move(address);
    client.authMode = realtime::AuthMode::OnceOverSecureWebSocket;
}

inline void ExClearProxy(realtime::Client& client) {
    client.authMode = realtime::AuthMode::Plain;
    client.proxyServerAddress.clear();
}

inline void ExClearSettings(realtime::Client& client) {
    client.appId.clear();
    ExClearProxy(client);
}

}  // namespace Novaru::Core::Ex::PhotonEx
