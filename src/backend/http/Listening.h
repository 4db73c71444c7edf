#pragma once
#include <optional>
#include <string>

#include "engine/network/Tls.h"

namespace backend {

/// Where a server listens, and how its clients name it.
struct Listening {
    static constexpr const char* LOOPBACK = "127.0.0.1";

    /// The IP address to listen on: that of `host` if it belongs to this machine, else the wildcard address. A name
    /// other than "localhost" that resolves to loopback is taken for this machine's own name, which other machines
    /// resolve to another address.
    std::string LocalAddress() const;

    int port = 0;  ///< 0 is any free one
    std::string host = LOOPBACK;
    std::optional<engine::TlsContext> tls;
    bool takesPut = false;
};

/// Every connection takes a file, and a process may usually open only 1,024.
void RaiseLimitOfOpenFiles();

}  // namespace backend
