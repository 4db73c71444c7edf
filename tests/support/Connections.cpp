/*
 * Defines connect and getaddrinfo in the program itself, so that the dynamic linker finds them
 * before those of the C library. Each notes the address or name that it is given and then passes
 * the call on unchanged. The notes gather in one list, of which ConnectionsBeyondLoopback returns
 * a copy.
 */
#include "support/Connections.h"

#include <arpa/inet.h>
#include <dlfcn.h>
#include <netdb.h>

#include <mutex>

// Whatever the program and its libraries call comes here first.

namespace {

std::mutex mutex;
std::vector<std::string> outside;

void Note(const std::string& address) {
    if (address.starts_with("127.") || address == "::1" || address == "localhost") return;
    // Network calls may come from several threads at once, so the list is only touched under the
    // lock.
    const std::lock_guard lock(mutex);
    outside.push_back(address);
}

std::string TextOf(const sockaddr& address) {
    char text[INET6_ADDRSTRLEN] = "";
    if (address.sa_family == AF_INET)
        inet_ntop(AF_INET, &reinterpret_cast<const sockaddr_in&>(address).sin_addr, text, sizeof text);
    if (address.sa_family == AF_INET6)
        inet_ntop(AF_INET6, &reinterpret_cast<const sockaddr_in6&>(address).sin6_addr, text, sizeof text);
    return text;
}

}  // namespace

std::vector<std::string> ConnectionsBeyondLoopback() {
    const std::lock_guard lock(mutex);
    return outside;
}

extern "C" int connect(int socket, const sockaddr* address, socklen_t length) {
    // RTLD_NEXT finds the definition after this one; a plain call by name would end up here again.
    // The static keeps the result for later calls.
    static const auto next = reinterpret_cast<decltype(&connect)>(dlsym(RTLD_NEXT, "connect"));
    // Sockets of other families, such as Unix ones, go through without a note.
    if (address && (address->sa_family == AF_INET || address->sa_family == AF_INET6)) Note(TextOf(*address));
    return next(socket, address, length);
}

extern "C" int getaddrinfo(const char* name, const char* service, const addrinfo* hints, addrinfo** found) {
    static const auto next = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    // The name may be null when only a service is asked for.
    if (name) Note(name);
    return next(name, service, hints, found);
}
