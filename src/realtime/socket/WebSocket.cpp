#include "realtime/socket/WebSocket.h"

#include <poll.h>

#include <atomic>
#include <map>
#include <mutex>

namespace realtime {

namespace {
/// How long bytes that were written in this process may take to arrive.
constexpr int DELIVERY_MILLISECONDS = 1000;
}  // namespace

/// What the ends of one connection share if both are in this process. The client's request is not counted, since an
/// HTTP server reads it.
struct WebSocket::Ledger {
    std::atomic<int> ends = 0;
    std::array<std::atomic<std::int64_t>, 2> unread{};  ///< by the side that is to read them
};

WebSocket::WebSocket(engine::TcpStream stream, std::size_t maxMessageSize, const std::string& host,
                     const std::string& path, const engine::HttpHeaders& headers)
    : _stream(std::move(stream)), _codec(maxMessageSize), _side(CLIENT) {
    JoinLedger(_stream.OwnEnd(), _stream.OtherEnd());
    _codec.Request(host, path, headers);
}

WebSocket::WebSocket(engine::TcpStream stream, std::size_t maxMessageSize, const engine::HttpHeaders& request)
    : _stream(std::move(stream)), _codec(maxMessageSize), _side(SERVER) {
    _codec.Accept(request);
    JoinLedger(_stream.OtherEnd(), _stream.OwnEnd());
}

WebSocket::~WebSocket() {
    try {
        Flush();
        _codec.SayGoodbye();
        Flush();
    } catch (...) {  // NOLINT(bugprone-empty-catch): the peer is already gone
    }
    ++_ledger->unread[1 - _side];  // the other end is to read the end of the stream, too
}

void WebSocket::JoinLedger(const std::string& clientEnd, const std::string& serverEnd) {
    static std::mutex mutex;
    static std::map<std::string, std::weak_ptr<Ledger>> unpaired;
    const std::lock_guard lock(mutex);
    const std::string name = clientEnd + " " + serverEnd;
    if (_side == SERVER)
        if (const auto entry = unpaired.extract(name)) _ledger = entry.mapped().lock();
    if (!_ledger) _ledger = std::make_shared<Ledger>();
    ++_ledger->ends;
    if (_side == SERVER) return;
    std::erase_if(unpaired, [](const auto& entry) { return entry.second.expired(); });
    unpaired[name] = _ledger;
}

bool WebSocket::IsInProcess() const { return _ledger->ends == 2; }

bool WebSocket::AwaitsBytes() const { return IsInProcess() && _ledger->unread[_side] > 0; }

std::size_t WebSocket::Receive(const WebSocketCodec::Receiver& receiver, std::size_t byteLimit) {
    std::array<char, engine::TcpStream::READ_SIZE> buffer;
    std::size_t total = 0;
    while (total <= byteLimit && (!IsInProcess() || AwaitsBytes())) {
        const std::size_t size = _stream.Read(buffer);
        total += size;
        _ledger->unread[_side] -= std::int64_t(size);
        if (size > 0) {
            _codec.Feed({buffer.data(), size}, receiver);
            if (size < buffer.size() && !IsInProcess() && !_stream.IsEncrypted()) break;  // the socket is empty now
            continue;
        }
        pollfd readable{.fd = Socket(), .events = POLLIN};
        if (!AwaitsBytes() || poll(&readable, 1, DELIVERY_MILLISECONDS) <= 0) break;
    }
    return total;
}

void WebSocket::Flush() {
    std::string& outgoing = _codec.Outgoing();
    if (outgoing.empty()) return;
    std::string_view rest = outgoing;
    const bool isCounted = IsInProcess();  // asked first, as a client's request is what pairs the ends
    while (!rest.empty()) {
        const std::size_t size = _stream.Write(rest);
        if (size == 0) break;
        rest.remove_prefix(size);
        if (isCounted) _ledger->unread[1 - _side] += std::int64_t(size);
    }
    outgoing.erase(0, outgoing.size() - rest.size());
    if (outgoing.empty() && outgoing.capacity() > engine::TcpStream::READ_SIZE) outgoing.shrink_to_fit();
}

}  // namespace realtime
