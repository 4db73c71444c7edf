#include "backend/rooms/RoomRelay.h"

#include "realtime/wire/BatchMessageSerializer.h"
#include "realtime/wire/Serializer.h"

namespace backend {

using namespace realtime;
namespace BatchMessageSerializer = Nakama::Realtime::Emulation::Game::BatchMessageSerializer;

RoomRelay::RoomRelay(const ServerLimits& limits, Rooms::UserCheck isGenuine, RoomRules rules)
    : _limits(limits),
      _rooms(
          *this, limits.room,
          [this, isGenuine](const std::string& userId, const std::string& token) {
              if (!isGenuine(userId, token)) return false;
              _caller->userId = userId;
              return true;
          },
          std::move(rules)) {}

void RoomRelay::Add(std::unique_ptr<WebSocket> socket) {
    const auto& newest = *_connections.try_emplace(++_lastSession, std::move(socket), _limits).first;
    const auto isNeighbour = [&](const auto& entry) { return entry.second.address == newest.second.address; };
    if (std::size_t(std::ranges::count_if(_connections, isNeighbour)) > _limits.socketsOfAnAddress)
        Expel(newest.first, "there are too many from its address");
}

/// An exception ends only the connection that has caused it.
void RoomRelay::Guarded(SessionId session, const auto& work) {
    if (_ended.contains(session)) return;
    try {
        work();
    } catch (const ProtocolBroken& failure) {
        Expel(session, failure.what());
    } catch (const engine::ConnectionEnded&) {
        _ended.insert(session);
    } catch (const std::exception& failure) {
        Expel(session, failure.what());
    }
}

void RoomRelay::Poll(double seconds) {
    _now += seconds;
    _rooms.Advance(_now);
    FindReadable();
    auto readiness = _readiness.begin();
    for (auto& [session, connection] : _connections) {
        const bool isReadable = readiness->fd < 0 || readiness->revents != 0;
        ++readiness;
        const auto take = [&](ByteView message) { Take(session, connection, Envelope::Read(message)); };
        _caller = &connection;
        Guarded(session, [&] {
            connection.Receive(seconds, isReadable, std::ref(take));
            if (connection.Silence() > LongestSilence(session, connection)) throw std::runtime_error("it is silent");
        });
    }
    _caller = nullptr;
    CloseEnded();
    for (auto& [session, connection] : _connections) Guarded(session, [&] { connection.Flush(); });
    CloseEnded();
}

double RoomRelay::LongestSilence(SessionId session, const RoomConnection& connection) const {
    if (connection.isPaused) return _limits.pauseSeconds;
    const bool isOverdue = connection.Silence() > _limits.silenceSeconds;
    return isOverdue && _rooms.CanWaitFor(session) ? _limits.memberSilenceSeconds : _limits.silenceSeconds;
}

/// Asks the system only about sockets to other processes. Those in this one have no number in the list.
void RoomRelay::FindReadable() {
    _readiness.clear();
    bool isAnyRemote = false;
    for (const auto& [session, connection] : _connections) {
        const bool isRemote = !connection.Socket().IsInProcess();
        _readiness.push_back({.fd = isRemote ? connection.Socket().Socket() : -1, .events = POLLIN});
        isAnyRemote |= isRemote;
    }
    if (isAnyRemote) poll(_readiness.data(), _readiness.size(), 0);
}

void RoomRelay::CloseEnded() {
    while (!_ended.empty()) {
        const SessionId session = _ended.extract(_ended.begin()).value();
        _connections.erase(session);
        _rooms.Disconnect(session);
    }
}

void RoomRelay::Take(SessionId session, RoomConnection& connection, const Envelope& envelope) {
    if (_ended.contains(session)) return;
    if (envelope.kind == EnvelopeKind::MatchData) return TakeMatchData(session, connection, envelope);

    connection.ChargeOperation();
    connection.CheckLedger();
    const auto reply = [&](const std::optional<std::string>& answer, std::string_view failure) {
        const std::string_view payload = answer ? *answer : failure;
        connection.ChargeBytes(payload.size());
        connection.Send({.kind = answer ? EnvelopeKind::Answer : EnvelopeKind::Failure,
                         .number = envelope.number,
                         .payload = AsBytes(payload)});
    };
    switch (envelope.kind) {
        case EnvelopeKind::Call: return reply(Call(session, envelope), "There is no such procedure.");
        case EnvelopeKind::JoinMatch: {
            const std::string id(AsText(envelope.payload));
            return reply(_rooms.JoinMatch(session, id) ? std::optional(id) : std::nullopt, "There is no such match.");
        }
        case EnvelopeKind::LeaveMatch: _rooms.LeaveMatch(session); return connection.DropBatch();
        default: throw UnreadableBytes("it sends what only a server may send");
    }
}

/// Each value costs the caller some bytes more than it has.
OperationRequest RoomRelay::ReadRequest(ByteView bytes) {
    constexpr std::size_t MOST_VALUES = 2000, VALUE_COST = 16;
    const ValueLimit limit(MOST_VALUES);
    Message message = DeserializeMessage(bytes);
    _caller->ChargeBytes(limit.Used() * VALUE_COST);
    auto* request = std::get_if<OperationRequest>(&message);
    if (!request) throw UnreadableBytes("its message is no operation");
    return std::move(*request);
}

/// None for an unknown procedure.
std::optional<std::string> RoomRelay::Call(SessionId session, const Envelope& call) {
    if (call.name == procedure::SERVER_TIME) {
        const std::int64_t milliseconds = std::llround((_now + _clockOffset) * 1000);
        return engine::Json::Object({{procedure::MILLISECONDS, milliseconds}}).ToText();
    }
    if (call.name == procedure::PAUSE || call.name == procedure::RESUME) {
        _connections.at(session).isPaused = call.name == procedure::PAUSE;
        return "";
    }
    if (call.name != procedure::MASTER) return {};
    const OperationRequest request = ReadRequest(FromBase64(AsText(call.payload)));
    return ToBase64(SerializeMessage(_rooms.HandleMasterOperation(session, request)));
}

void RoomRelay::TakeMatchData(SessionId session, RoomConnection& connection, const Envelope& data) {
    if (data.number != OpCodePhotonOperation && data.number != OpCodePhotonOperationBatch)
        throw UnreadableBytes("its match data has an unknown op code");
    const std::vector<ByteView> operations = data.number == OpCodePhotonOperation
                                                 ? std::vector{data.payload}
                                                 : BatchMessageSerializer::Deserialize(data.payload);
    for (const ByteView operation : operations) {
        connection.ChargeOperation();
        _rooms.HandleMatchOperation(session, ReadRequest(operation));
        connection.CheckLedger();
    }
}

void RoomRelay::SendToMatch(SessionId session, const SharedBytes& message) {
    const auto found = _connections.find(session);
    if (found == _connections.end()) return;
    RoomConnection& receiver = found->second;
    if (_caller == &receiver) receiver.ChargeBytes(message->size());
    else if (_caller) _caller->ChargeRelayed(message);
    receiver.AddToBatch(message);
}

void RoomRelay::SendToLobby(SessionId session, const SharedBytes& event, bool isWholeList) {
    const auto found = _connections.find(session);
    if (found == _connections.end()) return;
    const std::string payload = ToBase64(*event);
    if (isWholeList) found->second.ChargeList(payload.size());
    found->second.Send({.kind = EnvelopeKind::StreamState, .payload = AsBytes(payload)});
}

/// What is on its way to the client still leaves, as the last of it may say why.
void RoomRelay::Expel(SessionId session, std::string_view reason) {
    if (!_ended.insert(session).second) return;
    engine::LogWarning("The room server closes connection {}: {}", session, reason);
    if (const auto found = _connections.find(session); found != _connections.end()) found->second.SendBatch();
}

RoomConnection& RoomRelay::ConnectionOf(const std::string& userId) {
    for (auto& [session, connection] : _connections | std::views::reverse)
        if (userId.empty() || connection.userId == userId) return connection;
    engine::ThrowMissing("connection of user " + userId);
}

}  // namespace backend
