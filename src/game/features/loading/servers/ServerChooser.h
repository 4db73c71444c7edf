#pragma once
#include "engine/Engine.h"
#include "game/state/network/Services.h"

namespace Novaru::Core::Network {
class ServerInfo;
}

namespace Novaru::Loading {

/// Lets the player pick the game server when the start-up could not. It waits until the social platform is known.
class ServerChooser : public engine::Component {
public:
    bool IsChooseServerVisible() const { return _wrapper->IsActive(); }
    bool IsThereAChoice() const;
    /// Picks the only server in the player's place. False as long as the chooser is not open to a pick.
    bool GoOnWithoutChoice();

protected:
    void OnWake() override;

private:
    engine::Flow StopWaitingForSocialPlatform();
    void OnManualServerSelection();
    void OnSocialPlatformDefined();
    void OnGoBackToServerChoose() { _isInitStarted = false; }
    void Show();
    void Pick(const Core::Network::ServerInfo& server);

    engine::Inject<Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<Core::Network::AppInitial> _appInitial;
    engine::Inject<Core::Network::ServersList> _serversList;
    engine::Inject<Core::Network::ServerSelectionService> _serverSelectionService;
    engine::Ref<engine::SceneObject> _wrapper, _buttons;
    engine::Template _buttonPrefab;

    bool _isInitStarted = false;  // the chooser was shown for this start-up attempt
    bool _isManualServerSelection = false;
    bool _isSocialPlatformDefined = false;
};

}  // namespace Novaru::Loading
