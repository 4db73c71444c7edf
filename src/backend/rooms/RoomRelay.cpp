#include "backend/rooms/RoomRelay.h"

#include "engine/network/SocketAddress.h"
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
    const double rate = _limits.sentBytesOfAnAddress, most = rate * _limits.burstSeconds;
    Household& household =
        _households.try_emplace(engine::NetworkOf(socket->OtherAddress()), Household{.sentBytes = {rate, most, most}})
            .first->second;
    _connections.try_emplace(++_lastSession, std::move(socket), _limits, household);
    if (household.sockets > _limits.socketsOfAnAddress) Expel(_lastSession, "there are too many from its address");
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
    RefillHouseholds(seconds);
    Serve(seconds);
    CloseEnded();
    for (auto& [session, connection] : _connections) Guarded(session, [&] { connection.Flush(); });
    CloseEnded();
}

/// An address that has left keeps its debts for as long as it would take to pay them.
void RoomRelay::RefillHouseholds(double seconds) {
    for (auto& [address, household] : _households) {
        household.sentBytes.Refill(seconds);
        household.time.Fade(seconds);
    }
    std::erase_if(_households,
                  [](const auto& entry) { return entry.second.sockets == 0 && entry.second.sentBytes.IsFull(); });
}

void RoomRelay::Serve(double seconds) {
    using Clock = std::chrono::steady_clock;
    const auto secondsSince = [](Clock::time_point start) {
        return std::chrono::duration<double>(Clock::now() - start).count();
    };
    PutInTurn();
    const auto start = Clock::now();
    bool isAnyServed = _isBehind = false;
    for (const auto& [session, connection, isReadable] : _visits) {
        const bool isRemote = isReadable && !connection->Socket().IsInProcess();
        const bool isLate = isRemote && isAnyServed && secondsSince(start) > _limits.pollSeconds;
        isAnyServed |= isRemote;
        _isBehind |= isLate;
        const bool mustWait = isLate || connection->household.sentBytes.Left() < 0;
        const auto take = [&](ByteView message) { Take(session, *connection, Envelope::Read(message)); };
        const auto turn = Clock::now();
        _caller = connection;
        Guarded(session, [&] {
            connection->Receive(seconds, isReadable, mustWait, std::ref(take));
            if (connection->Silence() > LongestSilence(session, *connection)) throw std::runtime_error("it is silent");
        });
        if (!isReadable) continue;
        connection->time.Add(secondsSince(turn));
        connection->household.time.Add(secondsSince(turn));
    }
    _caller = nullptr;
}

/// In the order in which they came, unless the last poll had no time for some of them.
void RoomRelay::PutInTurn() {
    FindReadable();
    _visits.clear();
    auto readiness = _readiness.begin();
    for (auto& [session, connection] : _connections) {
        _visits.push_back({session, &connection, readiness->fd < 0 || readiness->revents != 0});
        ++readiness;
    }
    const auto timeTaken = [](const Visit& visit) {
        return std::pair(visit.connection->household.time.Seconds(), visit.connection->time.Seconds());
    };
    if (_isBehind) std::ranges::stable_sort(_visits, {}, timeTaken);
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
        connection.household.sentBytes.Spend(double(payload.size()));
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
        _connections.at(session).MeasurePing();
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
        const OperationRequest request = ReadRequest(operation);
        if (request.code == operation::PING) connection.MeasurePing();
        _rooms.HandleMatchOperation(session, request);
        connection.CheckLedger();
    }
}

void RoomRelay::SendToMatch(SessionId session, const SharedBytes& message) {
    const auto found = _connections.find(session);
    if (found == _connections.end()) return;
    RoomConnection& receiver = found->second;
    if (_caller == &receiver) receiver.ChargeBytes(message->size());
    else if (_caller) _caller->ChargeRelayed(message);
    if (_caller) _caller->household.sentBytes.Spend(double(message->size()));
    receiver.AddToBatch(message);
}

void RoomRelay::SendToLobby(SessionId session, const SharedBytes& event, bool isWholeList) {
    const auto found = _connections.find(session);
    if (found == _connections.end()) return;
    if (std::exchange(_lastNews, event) != event) _lastNewsText = ToBase64(*event);
    if (isWholeList) {
        found->second.ChargeList(_lastNewsText.size());
        found->second.household.sentBytes.Spend(double(_lastNewsText.size()));
    }
    found->second.Send({.kind = EnvelopeKind::StreamState, .payload = AsBytes(_lastNewsText)});
}

void RoomRelay::ChargeNews(std::size_t bytes) {
    if (_caller) _caller->household.sentBytes.Spend(double(bytes));
}

std::optional<int> RoomRelay::PingOf(SessionId session) const { return _connections.at(session).Ping(); }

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
