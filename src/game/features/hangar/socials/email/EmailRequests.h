#pragma once
#include "engine/Engine.h"

namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
}

/// The two requests of the page "GameAccount". Their answers are applied without the page, which a reload of the
/// hangar may have destroyed by then. A refusal is shown in a message box.
namespace EmailRequests {

using Novaru::Core::Network::ServerSystem::INetworkProcessor;

engine::Flow Register(engine::Ref<INetworkProcessor> processor, std::string email);
/// Replaces the profile with that of the account.
engine::Flow LogIn(engine::Ref<INetworkProcessor> processor, std::string email, std::string password);

}  // namespace EmailRequests
