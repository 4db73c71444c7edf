#pragma once
#include <string>
#include <string_view>

namespace platform {

/// Whose servers the settings lead to, as the program found it when it read them.
struct Host {
    static Host Current();

    /// A preference's key, with one value for each host: what opens an account must reach no other.
    std::string KeyOf(std::string_view preference) const;

    std::string name;        // the key with which he has signed the settings, else a digest of them; none at home
    bool isChanged = false;  // somebody has changed what he has signed
};

}  // namespace platform
