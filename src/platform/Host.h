#pragma once
#include <string>
#include <string_view>

namespace platform {

/// Whose servers the settings lead to, as the program found it when it read them. Without texts they are the servers
/// that the game itself names.
struct Host {
    static Host Current();

    /// The same for all settings that he has signed, and else for these alone.
    const std::string& Name() const { return key.empty() ? digest : key; }
    /// A preference's key, with one value for each host: what opens an account must reach no other.
    std::string KeyOf(std::string_view preference) const;

    std::string key;         // with which the host has signed the settings, or none
    std::string digest;      // of the settings that lead to him
    bool isChanged = false;  // somebody has changed what he has signed
    bool isAtHome = false;   // the server is the game's own, which it starts itself
};

}  // namespace platform
