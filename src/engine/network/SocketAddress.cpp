#include "engine/network/SocketAddress.h"

#include <arpa/inet.h>
#include <netdb.h>

#include <algorithm>
#include <array>
#include <memory>

namespace engine {

bool IsHostName(const std::string& text) {
    const auto isAllowed = [](unsigned char letter) { return std::isalnum(letter) || letter == '.' || letter == '-'; };
    return IsNumericHost(text) || (!text.empty() && std::ranges::all_of(text, isAllowed));
}

bool IsNumericHost(const std::string& host) {
    in6_addr ignored;
    return inet_pton(AF_INET, host.c_str(), &ignored) == 1 || inet_pton(AF_INET6, host.c_str(), &ignored) == 1;
}

std::string HostInUrl(const std::string& host) {
    return host.contains(':') && !host.starts_with('[') ? "[" + host + "]" : host;
}

std::vector<std::string> ResolveHost(const std::string& host) {
    const addrinfo wanted{.ai_socktype = SOCK_STREAM};
    addrinfo* first = nullptr;
    if (getaddrinfo(host.c_str(), nullptr, &wanted, &first) != 0) return {};
    const std::unique_ptr<addrinfo, decltype(&freeaddrinfo)> owner(first, freeaddrinfo);

    std::vector<std::string> addresses;
    for (const addrinfo* entry = first; entry; entry = entry->ai_next) {
        std::array<char, NI_MAXHOST> text{};
        if (getnameinfo(entry->ai_addr, entry->ai_addrlen, text.data(), text.size(), nullptr, 0, NI_NUMERICHOST) == 0)
            addresses.emplace_back(text.data());
    }
    std::ranges::stable_partition(addresses, [](const std::string& address) { return !address.contains(':'); });
    return addresses;
}

bool IsLoopbackAddress(const std::string& address) { return address.starts_with("127.") || address == "::1"; }

}  // namespace engine
