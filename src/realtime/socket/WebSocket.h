#pragma once
#include "engine/network/TcpStream.h"
#include "realtime/socket/WebSocketCodec.h"

namespace realtime {

/// One end of a WebSocket that never blocks. Its methods throw engine::ConnectionEnded when the connection has ended,
/// for any reason.
///
/// Two ends in the same process tell each other how many bytes are on their way. So each reads all that the other has
/// written, however busy the machine is, and an end with nothing to read makes no system call.
class WebSocket {
public:
    /// A client's end, on a stream that is connected.
    WebSocket(engine::TcpStream stream, std::size_t maxMessageSize, const std::string& host, const std::string& path,
              const engine::HttpHeaders& headers);
    /// A server's end, on a stream from which the request has been read. The answer leaves with the first flush.
    WebSocket(engine::TcpStream stream, std::size_t maxMessageSize, const engine::HttpHeaders& request);
    /// Sends a closing frame if that does not block.
    ~WebSocket();

    bool IsOpen() const { return _codec.IsOpen(); }
    bool IsInProcess() const;
    int Socket() const { return _stream.Socket(); }
    std::string OtherAddress() const { return _stream.OtherAddress(); }

    /// Passes the messages that have arrived to the receiver, and returns the number of bytes that were read. Stops
    /// soon after the limit.
    std::size_t Receive(const WebSocketCodec::Receiver& receiver, std::size_t byteLimit);
    /// These two only queue.
    void Send(ByteView message) { _codec.Send(message); }
    void Ping(std::string_view text = {}) { _codec.Ping(text); }
    const std::string& LastPong() const { return _codec.LastPong(); }
    /// Writes as much as the socket takes.
    void Flush();
    std::size_t UnsentBytes() { return _codec.Outgoing().size(); }

private:
    struct Ledger;
    enum Side { CLIENT, SERVER };

    void JoinLedger(const std::string& clientEnd, const std::string& serverEnd);
    bool AwaitsBytes() const;

    engine::TcpStream _stream;
    WebSocketCodec _codec;
    Side _side;
    std::shared_ptr<Ledger> _ledger;
};

}  // namespace realtime
