#pragma once
#include <expected>
#include <string>

namespace engine {

/// The parts of an absolute address that say where to connect, and as whom.
struct Uri {
    /// The reason for a text that is no absolute address. It never quotes the text, which may hold a password.
    static std::expected<Uri, std::string> Parse(const std::string& text);
    /// The host, with the port unless it is the scheme's own.
    std::string Authority() const;

    std::string scheme;
    std::string user, password;
    std::string host;
    int port = 0;  ///< the scheme's own when the address names none
    bool hasOwnPort = false;
};

/// An address to which a path can be appended.
std::string WithoutTrailingSlashes(std::string address);

}  // namespace engine
