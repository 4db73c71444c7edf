#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/network/HttpHeaders.h"
#include "engine/network/TcpStream.h"
#include "realtime/types/ByteWriter.h"

namespace realtime {

/// The peer refused the handshake, broke a rule of the protocol, or sent too long a message.
class ProtocolBroken : public engine::ConnectionEnded {
public:
    using ConnectionEnded::ConnectionEnded;
};

/// The WebSocket protocol of one connection, without its socket: bytes in, binary messages out, and the reverse. It
/// answers pings by itself. It throws ProtocolBroken, and engine::ConnectionEnded when the peer closes the connection.
class WebSocketCodec {
public:
    /// The bytes last only for the call, in which the receiver may send but must not destroy the codec.
    using Receiver = std::function<void(ByteView message)>;

    explicit WebSocketCodec(std::size_t maxMessageSize);
    ~WebSocketCodec();

    /// A client's half of the handshake. The connection is open once the answer has been fed.
    void Request(const std::string& host, const std::string& path, const engine::HttpHeaders& headers);
    /// A server's half, for the headers of a request that has been read already.
    void Accept(const engine::HttpHeaders& request);
    bool IsOpen() const;

    void Feed(std::string_view bytes, const Receiver& receiver);
    void Send(ByteView message);
    /// The peer answers with the same text, of 125 bytes at most.
    void Ping(std::string_view text = {});
    /// The text of the newest answer to a ping.
    const std::string& LastPong() const;
    void SayGoodbye();
    /// What is to be written to the socket. The caller erases what it has written.
    std::string& Outgoing();

private:
    class Protocol;
    std::unique_ptr<Protocol> _protocol;
};

}  // namespace realtime
