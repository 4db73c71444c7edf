#include "backend/rooms/RoomConnection.h"

#include "engine/crypto/Digest.h"

namespace backend {

using namespace realtime;

namespace {
constexpr double BATCH_SECONDS = 0.02, TOLERANCE = 1e-6;
/// Of a longer pause between two polls, the rest is the server's own stall and not the client's silence.
constexpr double LONGEST_STEP = 0.5;
constexpr std::size_t PING_BYTES = 8;
}  // namespace

RoomConnection::RoomConnection(std::unique_ptr<WebSocket> socket, const ServerLimits& limits, Household& home)
    : household(home),
      faults(limits.network),
      _socket(std::move(socket)),
      _limits(limits),
      // One second's worth at first, so that a new connection brings nothing to who has used up his last one.
      _bytes(limits.bytesPerSecond, limits.bytesPerSecond * limits.burstSeconds, limits.bytesPerSecond),
      _relayedBytes(limits.relayedBytesPerSecond, limits.relayedBytesAtOnce, limits.relayedBytesAtOnce) {
    ++household.sockets;
}

void RoomConnection::Receive(double seconds, bool isReadable, bool mustWait, const WebSocketCodec::Receiver& receiver) {
    _age += seconds;
    time.Fade(seconds);
    for (Allowance* allowance : {&_bytes, &_relayedBytes}) allowance->Refill(seconds);
    if (faults.isCut) throw engine::ConnectionEnded("it was cut");
    if (faults.isSilent) {
        _silence += seconds;
        return;
    }

    const auto take = [&](ByteView message) {
        if (!IsDelayed() && _delayedIn.empty()) receiver(message);
        else Delay(_delayedIn, {message.begin(), message.end()});
    };
    // After a pause of its line, all that a master has sent arrives at once. The rest waits until others can take it.
    mustWait |= _relayedBytes.IsHalfSpent();
    const auto limit = std::size_t(std::max(std::min(_relayedBytes.Left() / 4, _bytes.Left()), 0.));
    const std::size_t size = isReadable && !mustWait ? _socket->Receive(take, limit) : 0;
    _bytes.Spend(double(size));
    CheckLedger();
    TakePong();
    _silence = size > 0 || mustWait ? 0 : _silence + std::min(seconds, LONGEST_STEP);
    while (IsDue(_delayedIn) && !_relayedBytes.IsHalfSpent()) {
        receiver(_delayedIn.front().message);
        _delayedIn.pop_front();
    }
}

void RoomConnection::ChargeRelayed(const SharedBytes& message) {
    if (message == _lastRelayed) return;
    _lastRelayed = message;
    _relayedBytes.Spend(double(message->size()));
}

void RoomConnection::CheckLedger() const {
    if (_bytes.Left() < 0) throw std::runtime_error("it moves too many bytes");
    if (_relayedBytes.Left() < 0) throw std::runtime_error("it makes others receive too many bytes");
}

void RoomConnection::MeasurePing() {
    if (!_pingBegan) _pingBegan = _age;
}

int RoomConnection::MillisecondsSincePing() const { return int(std::lround((_age - _pingBegan.value()) * 1000)); }

void RoomConnection::TakePong() {
    if (_pingText.empty() || _socket->LastPong() != _pingText) return;
    _ping = MillisecondsSincePing();
    _pingBegan.reset();
    _pingText.clear();
}

/// One that is still under way has taken at least as long as it already lasts.
std::optional<int> RoomConnection::Ping() const {
    return _ping && _pingBegan ? std::max(*_ping, MillisecondsSincePing()) : _ping;
}

void RoomConnection::Send(const Envelope& envelope) {
    if (!IsDelayed() && _delayedOut.empty()) _socket->Send(envelope.ToBytes());
    else Delay(_delayedOut, envelope.ToBytes());
}

void RoomConnection::AddToBatch(const SharedBytes& message) {
    _batchBytes += message->size();
    _batch.push_back(message);
}

void RoomConnection::DropBatch() {
    _batch.clear();
    _batchBytes = 0;
}

/// No message overtakes the one before it.
void RoomConnection::Delay(std::deque<Delayed>& queue, Bytes message) {
    const double due = _age + faults.delay / 2 + std::uniform_real_distribution(0., faults.jitter)(_dice);
    queue.push_back({queue.empty() ? due : std::max(due, queue.back().due), std::move(message)});
}

void RoomConnection::Flush() {
    if (_age + TOLERANCE >= _nextBatch) SendBatch();
    for (; IsDue(_delayedOut); _delayedOut.pop_front()) _socket->Send(_delayedOut.front().message);
    if (_pingBegan && _pingText.empty() && _batch.empty())
        _socket->Ping(_pingText = engine::RandomSecretHex(PING_BYTES));
    if (!faults.isSilent) _socket->Flush();
    const std::size_t unsent = _socket->UnsentBytes();
    if (unsent > 0 && unsent + _batchBytes > (isPaused ? _limits.pauseUnreadBytes : _limits.unreadBytes))
        throw std::runtime_error("it does not read");
}

/// What does not fit into one message waits for the next time, so that no client takes long to serve.
void RoomConnection::SendBatch() {
    if (_batch.empty()) return;
    _nextBatch = _age + BATCH_SECONDS;
    const std::span<const SharedBytes> waiting = _batch;
    const auto due =
        waiting.first(CountForOneBatch(waiting, [](const SharedBytes& message) { return message->size(); }));
    Send({EnvelopeKind::MatchData, OpCodePhotonMessageBatch, {}, SerializeMessageArray(due)});
    for (const SharedBytes& message : due) _batchBytes -= message->size();
    _batch.erase(_batch.begin(), _batch.begin() + std::ptrdiff_t(due.size()));
}

bool RoomConnection::IsDue(const std::deque<Delayed>& queue) const {
    return !queue.empty() && queue.front().due <= _age + TOLERANCE;
}

}  // namespace backend
