#include "game/state/network/country/CountryDetectionService.h"
#include "game/state/network/country/CountryProvider.h"
#include "game/state/network/proxies/NetworkProxy.h"
#include "game/state/network/selection/ServerSelectionManager.h"
#include "game/state/network/selection/ServerSelectionService.h"
#include "game/state/network/selection/ServerTester.h"
#include "game/state/network/servers/ServersList.h"
#include "game/state/network/servers/ServersListProcessor.h"
#include "game/state/network/startup/AppInitial.h"
#include "game/state/network/startup/NetworkData.h"
#include "game/state/network/sync/NetworkNakamaService.h"
#include "game/state/network/sync/PhotonPingManager.h"
#include "game/state/network/sync/RealtimeSyncService.h"
#include "platform/Build.h"
#include "platform/Device.h"
#include "realtime/nakama/NakamaClient.h"
#include "realtime/objects/NetworkObjects.h"

namespace Novaru::Core::Network::Nakama {

using engine::Json;
using ::Nakama::Realtime::DebugLevel;
using ::Nakama::Realtime::NakamaClient;
using ::Nakama::Realtime::PeerOptions;

/// The start-up chain and what it works on, from the settings' "serversList", "proxy" and "realtime".
class AppInitialInstaller : public engine::Installer {
protected:
    void InstallBindings(engine::Container& container) override;
};

namespace {
Proxy::ProxyChanges ReadProxyPresets(const Json& proxy) {
    return {.detectedCountryCode = proxy["detectedCountryCode"].StringOr(""),
            .allProxyConfigs = ServersListParser::ParseProxyConfigs(proxy),
            .isAutoTunnelAllowed = proxy["isAutoTunnelAllowed"].BoolOr(false),
            .isAutomaticallyEnabled = proxy["isAutomaticallyEnabled"].BoolOr(false),
            .isUseReverseProxies = proxy["isUseReverseProxies"].BoolOr(false)};
}

NetworkNakama ReadBackendPresets(const Json& realtime) {
    return {.CurrentBackend = ServersListParser::ParseNetworkBackend(realtime).value_or(Sync::SyncBackend::Photon),
            .Regions = ServersListParser::ParseNakamaConfig(realtime).value_or(NakamaRegions()),
            .DefaultServerKey = realtime["serverKey"].StringOr("")};
}

PeerOptions ReadPeerOptions(const Json& settings) {
    return {
        .nativeDeviceId = platform::Device().uniqueId,
        .isEditor = platform::Build().isEditor,
        .debugLevel = engine::FromName<DebugLevel>(settings["logLevel"].StringOr("")).value_or(DebugLevel::Warning)};
}

void BindRealtimeClient(engine::Container& container, const Json& settings) {
    const realtime::AppSettings app{.appId = settings["appId"].StringOr(""),
                                    .appVersion = settings["appVersion"].StringOr("")};
    auto& client = container.Bind<NakamaClient, realtime::Client>(app, ReadPeerOptions(settings));
    client.sessionToken = [&container] { return container.Get<NetworkData>().SessionToken(); };
    container.Bind<realtime::NetworkObjects>(client);
    realtime::LocalPlayer::Instance = &client.LocalPlayer();
}
}  // namespace

void AppInitialInstaller::InstallBindings(engine::Container& container) {
    const auto& settings = engine::Settings::Current();
    BindRealtimeClient(container, settings["realtime"]);
    container.Bind<AppInitial>();
    container.Bind<ServersList>(settings["serversList"]);
    container.Bind<Proxy::NetworkProxy>(ReadProxyPresets(settings["proxy"]));
    container.Bind<NetworkNakamaService>(ReadBackendPresets(settings["realtime"]));
    container.Bind<Sync::RealtimeSyncService, Sync::ISyncService>();
    container.Bind<CountryProvider>();
    container.Bind<CountryDetectionService>();
    container.Bind<ServerTester>();
    container.Bind<ServerSelectionService>();
    container.Bind<ServerSelectionManager>();
    container.Bind<PhotonPingManager>();
    container.Bind<ServersListProcessor>();
}

}  // namespace Novaru::Core::Network::Nakama

COMPONENT(Novaru::Core::Network::Nakama::AppInitialInstaller);
