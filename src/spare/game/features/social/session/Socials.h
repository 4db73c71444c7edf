#pragma once
#include "engine/Engine.h"

namespace Socials {

/// Marks an entry of the registry.
struct ISocial {
    virtual ~ISocial() = default;
};
struct All : ISocial {};
struct Facebook : ISocial {};
struct GooglePlay : ISocial {};

/// The registry of social networks by name. "Facebook" and "GooglePlay" are there from its first use.
class Core {
public:
    static void Initialize();
    /// False, with the first entry kept, if the name is taken.
    static bool RegisterNetwork(const std::string& network, std::shared_ptr<ISocial> instance);
    static std::vector<std::string> RegisteredKeys();

private:
    static inline engine::PerRun<bool> _isInitialized;
    static inline engine::PerRun<engine::OrderedMap<std::string, std::shared_ptr<ISocial>>> _registeredNetworks;
};

}  // namespace Socials
