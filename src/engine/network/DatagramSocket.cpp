/*
 * Wraps a non-blocking IPv4 UDP socket. The engine's address type holds host byte order, and the
 * two conversion helpers swap the bytes wherever an address goes to the system or comes back. The
 * constructor opens and binds, the destructor closes, and the handle is the only state between
 * calls.
 */
#include "engine/network/DatagramSocket.h"

#include <netdb.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <array>
#include <memory>
#include <system_error>
#include <utility>

namespace engine {

namespace {
// recvfrom cuts a longer datagram to this size and drops the rest.
constexpr std::size_t LONGEST_DATAGRAM = 1500;

sockaddr_in ToSystem(DatagramAddress address) {
    return {.sin_family = AF_INET, .sin_port = htons(address.port), .sin_addr = {htonl(address.host)}, .sin_zero = {}};
}

DatagramAddress FromSystem(const sockaddr_in& address) {
    return {ntohl(address.sin_addr.s_addr), ntohs(address.sin_port)};
}

sockaddr* AsGeneric(sockaddr_in& address) { return reinterpret_cast<sockaddr*>(&address); }
}  // namespace

DatagramAddress DatagramAddress::Loopback() { return {INADDR_LOOPBACK, 0}; }

std::optional<DatagramAddress> DatagramAddress::Resolve(const std::string& host, int port) {
    // Without this check the cast below would wrap: 65536 would become port 0.
    if (!std::in_range<std::uint16_t>(port)) return {};
    addrinfo wanted{};
    wanted.ai_family = AF_INET;
    wanted.ai_socktype = SOCK_DGRAM;
    addrinfo* found = nullptr;
    if (getaddrinfo(host.c_str(), nullptr, &wanted, &found) != 0) return {};
    // The list belongs to the caller and is freed on return, after the first entry's host has been
    // copied out.
    const std::unique_ptr<addrinfo, decltype(&freeaddrinfo)> owner(found, freeaddrinfo);
    return DatagramAddress{FromSystem(*reinterpret_cast<sockaddr_in*>(found->ai_addr)).host, std::uint16_t(port)};
}

DatagramSocket::DatagramSocket(DatagramAddress own)
    : _handle(socket(AF_INET, SOCK_DGRAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0)) {
    sockaddr_in address = ToSystem(own);
    if (_handle >= 0 && bind(_handle, AsGeneric(address), sizeof address) == 0) return;
    // Saved first, since close may overwrite errno.
    const int failure = errno;
    if (_handle >= 0) close(_handle);
    throw std::system_error(failure, std::generic_category(), "no UDP socket");
}

DatagramSocket::~DatagramSocket() { close(_handle); }

// Asks the system, because binding to port 0 lets it choose the port.
int DatagramSocket::Port() const {
    sockaddr_in address{};
    socklen_t size = sizeof address;
    getsockname(_handle, AsGeneric(address), &size);
    return FromSystem(address).port;
}

void DatagramSocket::Send(DatagramAddress to, std::string_view bytes) const {
    sockaddr_in address = ToSystem(to);
    sendto(_handle, bytes.data(), bytes.size(), 0, AsGeneric(address), sizeof address);
}

std::optional<Datagram> DatagramSocket::Receive() const {
    std::array<char, LONGEST_DATAGRAM> bytes;
    sockaddr_in sender{};
    socklen_t size = sizeof sender;
    const auto count = recvfrom(_handle, bytes.data(), bytes.size(), 0, AsGeneric(sender), &size);
    // An empty datagram has count 0 and is still returned; only a negative count gives none.
    if (count < 0) return {};
    return Datagram{FromSystem(sender), std::string(bytes.data(), std::size_t(count))};
}

}  // namespace engine
