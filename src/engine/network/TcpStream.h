#pragma once
#include <memory>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/network/Tls.h"

struct ssl_st;

namespace engine {

/// A connection could not be made, was closed by its peer, or broke.
class ConnectionEnded : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// One TCP connection that never blocks, with or without TLS. What fails throws ConnectionEnded.
class TcpStream {
public:
    TcpStream() = default;
    /// Takes an open socket over.
    explicit TcpStream(int socket);
    /// Begins to connect to an IP address. Until that is done, nothing is read or written.
    static TcpStream Connect(const std::string& address, int port);
    TcpStream(TcpStream&& other) noexcept;
    TcpStream& operator=(TcpStream other) noexcept;
    ~TcpStream();

    /// The handshake happens inside the reads and writes that follow.
    void AcceptTls(const TlsContext& context);
    /// The same for a client, which insists on a certificate for that host.
    void BeginTls(const TlsContext& context, const std::string& host);

    /// Each gives the number of bytes, which is 0 when the call would have to wait. A write that took nothing is
    /// repeated with at least the same bytes. A buffer of READ_SIZE leaves nothing unread that `poll` would not report.
    std::size_t Read(std::span<char> buffer);
    std::size_t Write(std::string_view bytes);
    static constexpr std::size_t READ_SIZE = 16 << 10;

    bool IsOpen() const { return _socket >= 0; }
    bool IsEncrypted() const { return _tls != nullptr; }
    /// Whether the attempt that `Connect` began has succeeded.
    bool IsConnected() const;
    int Socket() const { return _socket; }
    /// "address:port"
    std::string OwnEnd() const;
    std::string OtherEnd() const;
    std::string OtherAddress() const;

private:
    void AttachTls(const TlsContext& context);
    std::size_t TlsOutcome(int result) const;

    int _socket = -1;
    std::shared_ptr<ssl_st> _tls;
};

}  // namespace engine
