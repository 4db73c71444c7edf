/*
 * Keeps a registry of networks by name that fills itself with two entries on first use. Both
 * registering and listing call Initialize first, so the built-in names come before others.
 */
#include "game/features/social/session/Socials.h"

namespace Socials {

void Core::Initialize() {
    // The flag is set before registering because RegisterNetwork calls back here; otherwise the
    // two would recurse without end.
    if (std::exchange(*_isInitialized, true)) return;
    RegisterNetwork("Facebook", std::make_shared<Facebook>());
    RegisterNetwork("GooglePlay", std::make_shared<GooglePlay>());
}

bool Core::RegisterNetwork(const std::string& network, std::shared_ptr<ISocial> instance) {
    Initialize();
    if (_registeredNetworks->contains(network)) {
        engine::LogWarning("Social network '{}' already registered", network);
        return false;
    }
    _registeredNetworks->Add(network, std::move(instance));
    engine::LogInfo("Register new social network '{}'", network);
    return true;
}

std::vector<std::string> Core::RegisteredKeys() {
    Initialize();
    std::vector<std::string> names;
    for (const auto& [name, entry] : *_registeredNetworks) names.push_back(name);
    return names;
}

}  // namespace Socials
