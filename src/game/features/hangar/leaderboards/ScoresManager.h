#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"

class ProfileInfo;
class ScoresController;
namespace ui {
class Button;
}
namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
}

/// Makes the leaderboards box when the hangar has started, sends the player's score, and fills the box with the answer.
class ScoresManager : public engine::Component {
public:
    static inline engine::Ref<ScoresManager> Instance;

    engine::Flow SaveScoresToServer();

protected:
    void OnWake() override;

private:
    void CreateBox();
    void OnScores(const engine::Json& answer);
    engine::Routine FillBox(engine::Json stats, engine::Routine earlier);

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<Novaru::Core::Network::ServerSystem::INetworkProcessor> _networkProcessor;
    engine::Template _scoresPrefab;
    engine::Ref<engine::SceneObject> _prefabContainer;
    engine::Ref<ui::Button> _btnToggle;  // the main menu's tile that opens and closes the box

    engine::Ref<ScoresController> _controller;
    engine::Routine _filling;
};
