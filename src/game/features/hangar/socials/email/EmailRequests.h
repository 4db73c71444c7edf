#pragma once
#include <string>

namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
}

/// The two requests of the page "GameAccount". Their answers are applied without the page, which a reload of the
/// hangar may have destroyed by then. A refusal is shown in a message box.
namespace EmailRequests {

using Novaru::Core::Network::ServerSystem::INetworkProcessor;

void Register(INetworkProcessor& processor, const std::string& email);
/// Replaces the profile with that of the account.
void LogIn(INetworkProcessor& processor, const std::string& email, const std::string& password);

}  // namespace EmailRequests
