#include "engine/network/SocketAddress.h"

#include <arpa/inet.h>
#include <ifaddrs.h>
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

static std::string TextOf(const sockaddr* address, socklen_t size) {
    std::array<char, NI_MAXHOST> text{};
    getnameinfo(address, size, text.data(), text.size(), nullptr, 0, NI_NUMERICHOST);
    return text.data();
}

std::vector<std::string> OwnAddresses() {
    ifaddrs* first = nullptr;
    if (getifaddrs(&first) != 0) return {};
    const std::unique_ptr<ifaddrs, decltype(&freeifaddrs)> owner(first, freeifaddrs);

    std::vector<std::string> addresses;
    for (const ifaddrs* entry = first; entry; entry = entry->ifa_next) {
        if (!entry->ifa_addr) continue;
        if (entry->ifa_addr->sa_family == AF_INET) addresses.push_back(TextOf(entry->ifa_addr, sizeof(sockaddr_in)));
        if (entry->ifa_addr->sa_family == AF_INET6) addresses.push_back(TextOf(entry->ifa_addr, sizeof(sockaddr_in6)));
    }
    return addresses;
}

bool IsLoopbackAddress(const std::string& address) { return address.starts_with("127.") || address == "::1"; }

std::string NetworkOf(std::string_view address) {
    if (address.starts_with('[')) address = address.substr(1, address.find(']') - 1);
    std::string text(address.substr(0, address.find('%')));  // without the interface of a link-local one
    in6_addr bytes{};
    if (inet_pton(AF_INET6, text.c_str(), &bytes) != 1) return text;

    std::array<char, INET6_ADDRSTRLEN> network{};
    if (IN6_IS_ADDR_V4MAPPED(&bytes)) {
        inet_ntop(AF_INET, &bytes.s6_addr[12], network.data(), network.size());
    } else {
        std::fill(bytes.s6_addr + 8, std::end(bytes.s6_addr), 0);
        inet_ntop(AF_INET6, &bytes, network.data(), network.size());
    }
    return network.data();
}

}  // namespace engine
