#pragma once
#include "engine/Engine.h"
#include "engine/interface/Rect.h"
#include "game/common/exchange/Services.h"

class GameData;
class NovaruSplashScreen;
class ProfileInfo;
namespace Novaru::ProjectLayer {
class ProjectData;
}
namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
}

/// The base of the on-screen battle controls, with the services that they share.
class AbstractClassForButtons : public engine::Component {
public:
    /// The control's rectangle on the screen, in pixels.
    virtual ui::Rect Coord() const = 0;
    /// Whether the control blocks touches from reaching what lies behind it.
    virtual bool NeedDeadzone() const = 0;

protected:
    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<GameData> _gameData;
    engine::Inject<Novaru::ProjectLayer::ProjectData> _projectData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<NovaruSplashScreen> _novaruSplashScreen;
    engine::Inject<Novaru::Core::Network::ServerSystem::INetworkProcessor> _networkProcessor;
};
