#include "game/features/loading/servers/ServerChooser.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/SignalManager.h"
#include "game/common/exchange/messages/ServerMessages.h"
#include "game/features/diagnostics/SentryDataProxy.h"
#include "game/features/loading/NovaruSplashScreen.h"
#include "game/features/loading/servers/ProfileServer.h"
#include "game/state/config/GameData.h"
#include "game/state/network/NetworkLog.h"
#include "game/state/network/selection/ServerSelectionService.h"
#include "game/state/network/servers/ServersList.h"
#include "game/state/network/startup/AppInitial.h"

COMPONENT(Novaru::Loading::ServerChooser, _wrapper, _buttons, _buttonPrefab);

namespace Novaru::Loading {

using namespace Core::Network;
using namespace Global::Messages;
using engine::On;

constexpr double SOCIAL_PLATFORM_WAIT_SECONDS = 15;

void ServerChooser::OnWake() {
    if (GameData::Instance->ServerDataReceived()) return;
    StopWaitingForSocialPlatform();
    _appInitial->ChangeFlagsRX(AppInitialFlags::ManualServerSelection)
        .Subscribe(On<&ServerChooser::OnManualServerSelection>(this));
    _messageBrokerGlobal->Receive<AfterSocialPlatformDefinedMessage>().Subscribe(
        On<&ServerChooser::OnSocialPlatformDefined>(this));
    _messageBrokerGlobal->Receive<GoBackToServerChooseMessage>().Subscribe(
        On<&ServerChooser::OnGoBackToServerChoose>(this));
}

engine::Flow ServerChooser::StopWaitingForSocialPlatform() {
    co_await engine::Seconds(SOCIAL_PLATFORM_WAIT_SECONDS);
    if (!_isSocialPlatformDefined) _messageBrokerGlobal->Publish(AfterSocialPlatformDefinedMessage{});
}

void ServerChooser::OnManualServerSelection() {
    _isManualServerSelection = true;
    if (_isSocialPlatformDefined && !_isInitStarted) Show();
}

void ServerChooser::OnSocialPlatformDefined() {
    _isSocialPlatformDefined = true;
    if (_isManualServerSelection) Show();
}

void ServerChooser::Show() {
    _isInitStarted = true;
    const ServerInfos servers = _serversList->GetAvailableServers();
    if (servers.empty()) return Log::Error("No any server available for connecting!", true);

    _wrapper->SetActive(true);
    NovaruSplashScreen::SetActive(false);
    NovaruSplashScreen::SetActiveWaitingIndicator(false);
    if (!_buttons->Children().empty()) return;
    for (const auto& server : servers)
        ProfileServer::Create(_buttonPrefab, *_buttons, server).OnClicked.Add(On<&ServerChooser::Pick>(this));
}

bool ServerChooser::IsThereAChoice() const { return _serversList->GetAvailableServers().size() != 1; }

bool ServerChooser::GoOnWithoutChoice() {
    const bool isOpen = IsChooseServerVisible() && _appInitial->HasAny(AppInitialFlags::PingsUpdated);
    if (!isOpen || IsThereAChoice()) return false;
    Pick(*_serversList->GetAvailableServers().front());
    return true;
}

void ServerChooser::Pick(const ServerInfo& server) {
    // Ends this start-up attempt, so that the chooser opens again if this server fails too.
    _isInitStarted = _isManualServerSelection = false;
    NovaruSplashScreen::SetActive(true);
    NovaruSplashScreen::SetActiveWaitingIndicator(true);
    _wrapper->SetActive(false);

    Core::Analysis::Sentry::SentryDataProxy::SetServerName(server.Name());
    _serverSelectionService->SetServerAsync(server.Short(), SelectionContext::ManualOnError);
    SignalManager::Bus->TryFire(ServerChoosedSignal{});
}

}  // namespace Novaru::Loading
