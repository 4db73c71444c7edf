#include "backend/rooms/RoomConnection.h"

namespace backend {

using namespace realtime;

namespace {
constexpr double BATCH_SECONDS = 0.02, TOLERANCE = 1e-6;
/// Of a longer pause between two polls, the rest is the server's own stall and not the client's silence.
constexpr double LONGEST_STEP = 0.5;
}  // namespace

RoomConnection::RoomConnection(std::unique_ptr<WebSocket> socket, const ServerLimits& limits)
    : faults(limits.network),
      _socket(std::move(socket)),
      _limits(limits),
      _operationAllowance(limits.operationsPerSecond * limits.burstSeconds),
      _byteAllowance(limits.bytesPerSecond * limits.burstSeconds) {}

void RoomConnection::Receive(double seconds, bool isReadable, const WebSocketCodec::Receiver& receiver) {
    _age += seconds;
    const auto refill = [&](double& allowance, double rate) {
        allowance = std::min(allowance + rate * seconds, rate * _limits.burstSeconds);
    };
    refill(_operationAllowance, _limits.operationsPerSecond);
    refill(_byteAllowance, _limits.bytesPerSecond);
    if (faults.isCut) throw engine::ConnectionEnded("it was cut");
    if (faults.isSilent) return;

    const auto take = [&](ByteView message) {
        if (!IsDelayed() && _delayedIn.empty()) receiver(message);
        else Delay(_delayedIn, {message.begin(), message.end()});
    };
    const auto limit = std::size_t(std::min(_byteAllowance, double(MAX_MESSAGE_SIZE)));
    const std::size_t size = isReadable ? _socket->Receive(take, limit) : 0;
    ChargeBytes(size);
    _silence = size > 0 ? 0 : _silence + std::min(seconds, LONGEST_STEP);
    if (_silence > _limits.silenceSeconds) throw std::runtime_error("it is silent");
    Release(_delayedIn, receiver);
}

void RoomConnection::ChargeOperations(std::size_t count) {
    _operationAllowance -= double(count);
    if (_operationAllowance < 0) throw std::runtime_error("it sends too many operations");
}

void RoomConnection::ChargeBytes(std::size_t count) {
    _byteAllowance -= double(count);
    if (_byteAllowance < 0) throw std::runtime_error("it moves too many bytes");
}

void RoomConnection::Send(const Envelope& envelope) {
    if (!IsDelayed() && _delayedOut.empty()) _socket->Send(envelope.ToBytes());
    else Delay(_delayedOut, envelope.ToBytes());
}

/// No message overtakes the one before it.
void RoomConnection::Delay(std::deque<Delayed>& queue, Bytes message) {
    const double due = _age + faults.delay / 2 + std::uniform_real_distribution(0., faults.jitter)(_dice);
    queue.push_back({queue.empty() ? due : std::max(due, queue.back().due), std::move(message)});
}

void RoomConnection::Flush() {
    if (!_batch.empty() && _age + TOLERANCE >= _nextBatch) SendBatch();
    Release(_delayedOut, [this](ByteView message) { _socket->Send(message); });
    if (!faults.isSilent) _socket->Flush();
    if (_socket->UnsentBytes() > _limits.unreadBytes) throw std::runtime_error("it does not read");
}

void RoomConnection::SendBatch() {
    _nextBatch = _age + BATCH_SECONDS;
    for (std::span<const SharedBytes> rest = _batch; !rest.empty() && _socket->UnsentBytes() <= _limits.unreadBytes;) {
        const std::size_t count = CountForOneBatch(rest, [](const SharedBytes& message) { return message->size(); });
        Send({EnvelopeKind::MatchData, OpCodePhotonMessageBatch, {}, SerializeMessageArray(rest.first(count))});
        if (!faults.isSilent) _socket->Flush();
        rest = rest.subspan(count);
    }
    _batch.clear();
}

void RoomConnection::Release(std::deque<Delayed>& queue, const WebSocketCodec::Receiver& receiver) const {
    for (; !queue.empty() && queue.front().due <= _age + TOLERANCE; queue.pop_front()) receiver(queue.front().message);
}

}  // namespace backend
