/*
 * Opens a window when a message says that the player is banned, and reports the button pressed
 * back through the same broker. `ShowWindow` fills in the texts before it activates the object, so
 * the window never appears with old contents. The button handlers only publish a message: closing
 * the window or contacting support is up to whoever receives it.
 */
#include "game/features/loading/PlayerBannedWindow.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ServerMessages.h"
#include "game/state/network/servers/ServersList.h"
#include "game/state/project/ProjectData.h"
#include "game/ui/elements/ScrollingText.h"

using namespace Novaru::Global::Messages;
using Novaru::ProjectLayer::ProjectData;
using Button = FromPlayerBannedWindowMessage::ButtonType;

COMPONENT(PlayerBannedWindow, _plate, _lblBanMessage, _playerIdText, _serverNameText, _clientVersionText, OnBtnOkClick,
          OnBtnSupportClick);

void PlayerBannedWindow::OnInjected() {
    // Subscribes on injection, apart from `OnWake`, which hides the window until a message
    // arrives.
    _messageBroker->Receive<PlayerBannedMessage>().Subscribe(engine::On<&PlayerBannedWindow::ShowWindow>(this));
}

void PlayerBannedWindow::ShowWindow(const PlayerBannedMessage& message) {
    SetupWindow(message.PlayerId, message.BanMessage);
    Owner().SetActive(true);
}

void PlayerBannedWindow::SetupWindow(int playerId, const std::string& banMessage) {
    constexpr float HEIGHT_OF_THE_REST = 500;
    _lblBanMessage->SetText(ui::WithoutCodes(banMessage));
    // The text must be set first, since the plate's height follows from the label's. A label 120
    // high gives a plate of 500 + 120 = 620, with its width unchanged.
    _plate->SetSize({_plate->Size().x, HEIGHT_OF_THE_REST + _lblBanMessage->Owner().Size().y});
    _playerIdText->SetText(std::to_string(playerId));
    _serverNameText->SetText(ui::WithoutCodes(ServerName()));
    _clientVersionText->SetText(GetClientVersion());
}

std::string PlayerBannedWindow::ServerName() const {
    const auto& server = _serversList->Current();
    // No current server and a server with an empty name both give "Unknown", so the line is never
    // blank.
    return server && !server->Name().empty() ? server->Name() : "Unknown";
}

std::string PlayerBannedWindow::GetClientVersion() {
    return fmt::format("{0} {1}", engine::NameOf(ProjectData::CurInterface()), ProjectData::GetBundleVersion());
}

void PlayerBannedWindow::OnBtnOkClick() { _messageBroker->Publish(FromPlayerBannedWindowMessage{Button::btnOk}); }

void PlayerBannedWindow::OnBtnSupportClick() {
    _messageBroker->Publish(FromPlayerBannedWindowMessage{Button::btnSupport});
}
