/*
 * Builds one button for each server from a template and keeps its ping up to date. `Create` copies
 * the template, hands over the server and calls `SetUp`, which names the label and subscribes to
 * the network's events. The button can be pressed only after the first update of the pings.
 */
#include "game/features/loading/servers/ProfileServer.h"

#include "game/common/localization/LabelLocalizationAgent.h"
#include "game/common/localization/Localizer.h"
#include "game/features/loading/servers/PingIndicator.h"
#include "game/state/network/proxies/NetworkProxy.h"
#include "game/state/network/startup/AppInitial.h"
#include "realtime/Client.h"

COMPONENT(Novaru::Loading::ProfileServer, _serverName, _button, _pingIndicator, OnClick);

namespace Novaru::Loading {

using Core::Network::AppInitialFlags;
using engine::On;

ProfileServer& ProfileServer::Create(const engine::Template& model, engine::SceneObject& container,
                                     std::shared_ptr<ServerInfo> server) {
    engine::SceneObject& copy = model.CopyTo(container);
    copy.SetName(copy.Name() + "_" + server->Name());
    ProfileServer& button = *copy.Get<ProfileServer>();
    // `SetUp` reads the server's name, so the server must be stored first.
    button._server = std::move(server);
    button.SetUp();
    return button;
}

void ProfileServer::SetUp() {
    realtime::Client::ResetBestRegion();
    engine::SceneObject& label = _serverName->Owner();
    // The object's name doubles as the localization key, so it gets the server's name as a suffix.
    // `SetUp` must therefore run only once for each button, or the suffix would be added twice.
    label.SetName(label.Name() + "_" + ServerName());
    _serverName->SetText(ServerName());
    // A server that is newer than the language files keeps the name that the list gives it.
    if (Localizer::Instance->ContainsKey(label.Name())) label.Add<LabelLocalizationAgent>();
    _button->SetEnabled(false);

    _appInitial->ChangeFlagsRX(AppInitialFlags::PingsUpdated).Subscribe(On<&ProfileServer::OnPingsUpdated>(this));
    _networkProxy->IsEnabledRX().Subscribe(On<&PingIndicator::Reset>(_pingIndicator.Get()));
}

void ProfileServer::OnPingsUpdated() {
    // The button is enabled even if this server's ping is still 0, in which case the indicator
    // keeps its present look.
    _button->SetEnabled(true);
    SetPing(_server->Ping());
}

void ProfileServer::SetPing(int ping) { _pingIndicator->SetPing(ping); }

}  // namespace Novaru::Loading
