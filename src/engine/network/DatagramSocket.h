#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// Where a datagram goes or came from: an IPv4 address and a port.
struct DatagramAddress {
    /// Any free port of this machine, which no other can reach.
    static DatagramAddress Loopback();
    /// None for a host that is not known. Looking up a name takes time: do it on a worker.
    static std::optional<DatagramAddress> Resolve(const std::string& host, int port);
    bool operator==(const DatagramAddress&) const = default;

    std::uint32_t host = 0;
    std::uint16_t port = 0;
};

/// What arrived at a socket.
struct Datagram {
    DatagramAddress sender;
    std::string bytes;
};

/// A UDP socket that never waits. What it sends may be lost.
class DatagramSocket {
public:
    /// Throws if the address cannot be had.
    explicit DatagramSocket(DatagramAddress own = {});
    DatagramSocket(const DatagramSocket&) = delete;
    ~DatagramSocket();

    int Port() const;
    void Send(DatagramAddress to, std::string_view bytes) const;
    /// None while nothing has arrived.
    std::optional<Datagram> Receive() const;

private:
    int _handle;
};

}  // namespace engine
