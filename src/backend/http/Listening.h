#pragma once
#include <optional>
#include <string>

#include "engine/network/Tls.h"

namespace backend {

/// Where a server listens, and how its clients name it.
struct Listening {
    static constexpr const char* LOOPBACK = "127.0.0.1";

    /// The IP address to listen on: "localhost" and loopback addresses stay on this machine. For all others it is "::",
    /// which stands for all addresses of both families, since those that a name leads to may change.
    std::string LocalAddress() const;

    int port = 0;  ///< 0 is any free one
    std::string host = LOOPBACK;
    std::optional<engine::TlsContext> tls;
};

/// Every connection takes a file, and a process may usually open only 1,024.
void RaiseLimitOfOpenFiles();

}  // namespace backend
