#include "backend/http/Listening.h"

#include <netdb.h>
#include <sys/resource.h>
#include <unistd.h>

#include "engine/network/SocketAddress.h"
#include "engine/text/Strings.h"

namespace backend {

using namespace engine;

namespace {
bool IsOwnAddress(const std::string& address) {
    const addrinfo wanted{.ai_flags = AI_NUMERICHOST, .ai_socktype = SOCK_STREAM};
    addrinfo* found = nullptr;
    if (getaddrinfo(address.c_str(), nullptr, &wanted, &found) != 0) return false;
    const int probe = socket(found->ai_family, SOCK_STREAM | SOCK_CLOEXEC, 0);
    const bool isBound = bind(probe, found->ai_addr, found->ai_addrlen) == 0;
    close(probe);
    freeaddrinfo(found);
    return isBound;
}
}  // namespace

std::string Listening::LocalAddress() const {
    if (host == LOOPBACK) return host;
    const std::vector<std::string> addresses = ResolveHost(host);
    if (addresses.empty()) return "0.0.0.0";
    const std::string& address = addresses.front();
    const bool meansLoopback = IsNumericHost(host) || EqualsIgnoringCase(host, "localhost");
    if (IsLoopbackAddress(address) ? meansLoopback : IsOwnAddress(address)) return address;
    return address.contains(':') ? "::" : "0.0.0.0";
}

void RaiseLimitOfOpenFiles() {
    rlimit files{};
    getrlimit(RLIMIT_NOFILE, &files);
    files.rlim_cur = files.rlim_max;
    setrlimit(RLIMIT_NOFILE, &files);
}

}  // namespace backend
