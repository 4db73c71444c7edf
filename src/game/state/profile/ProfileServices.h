/*
 * Groups the injected services through which the profile's code publishes messages, reads settings
 * and reaches the network. The service types are only declared here, so code that calls their
 * methods must include their own headers.
 */
#pragma once
#include "engine/Engine.h"

class GameData;
namespace ui {
struct Color;
class TextMesh;
}  // namespace ui
namespace Novaru::Exchange {
class IMessageBrokerGlobal;
}
namespace Novaru::ProjectLayer {
class ProjectData;
}
namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
class NetworkResponse;
}  // namespace Novaru::Core::Network::ServerSystem

/// The services that the profile depends on.
struct ProfileServices {
    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> broker;
    engine::Inject<GameData> gameData;
    engine::Inject<Novaru::ProjectLayer::ProjectData> projectData;
    engine::Inject<Novaru::Core::Network::ServerSystem::INetworkProcessor> networkProcessor;
};
