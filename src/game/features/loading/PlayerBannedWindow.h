/*
 * Declares a window that lives hidden in its scene and is opened by a message. The broker brings
 * the ban and takes the answer, while the server list supplies the name shown next to the player's
 * id and the client's version.
 */
#pragma once
#include "engine/interface/Ui.h"

class ScrollingText;
namespace Novaru::Core::Network {
class ServersList;
}
namespace Novaru::Exchange {
class IMessageBrokerGlobal;
}
namespace Novaru::Global::Messages {
struct PlayerBannedMessage;
}

/// Tells a banned player the reason, and the details that support will ask for.
class PlayerBannedWindow : public engine::Component {
public:
    void ShowWindow(const Novaru::Global::Messages::PlayerBannedMessage& message);

protected:
    void OnInjected() override;
    // The object starts hidden, and `ShowWindow` is what activates it again.
    void OnWake() override { Owner().SetActive(false); }

private:
    void SetupWindow(int playerId, const std::string& banMessage);
    std::string ServerName() const;
    static std::string GetClientVersion();
    void OnBtnOkClick();
    void OnBtnSupportClick();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBroker;
    engine::Inject<Novaru::Core::Network::ServersList> _serversList;
    engine::Ref<engine::SceneObject> _plate;
    engine::Ref<ScrollingText> _lblBanMessage;
    engine::Ref<ui::TextMesh> _playerIdText, _serverNameText, _clientVersionText;
};
