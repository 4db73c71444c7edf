#include "backend/rooms/RoomServer.h"

#include "backend/rooms/RoomRelay.h"

namespace backend {

using namespace engine;
using namespace realtime;

namespace {
constexpr std::size_t MAX_LOGIN_SIZE = 4096;
}

RoomServer::RoomServer(const Listening& listening, std::string serverKey, UserCheck isGenuine,
                       const ServerLimits& limits, RoomRules rules)
    : _serverKey(std::move(serverKey)),
      _limits(limits),
      _relay(std::make_unique<RoomRelay>(limits, std::move(isGenuine), std::move(rules))),
      _http(listening) {
    _http.Serve([this](Exchange& exchange) { Handle(exchange, std::bind_front(&RoomServer::Respond, this)); });
    if (!FrameLoop::IsThere()) return;
    auto pollFrame = [this, last = Time().real]() mutable { Poll(Time().real - std::exchange(last, Time().real)); };
    FrameLoop::Current().onBetweenFrames.Add(BoundLambda{_life, pollFrame});
}

RoomServer::~RoomServer() { _life.End(); }

void RoomServer::Poll(double seconds) {
    TakeArrivals();
    const std::size_t before = _relay->SocketCount();
    _relay->Poll(seconds);
    _socketCount -= before - _relay->SocketCount();
}

void RoomServer::TakeArrivals() {
    const std::lock_guard lock(_arrivalsMutex);
    for (auto& socket : _arrivals) _relay->Add(std::move(socket));
    _arrivals.clear();
}

std::size_t RoomServer::RoomCount() const { return _relay->RoomCount(); }

ConnectionFaults& RoomServer::FaultsOf(const std::string& userId) {
    TakeArrivals();
    return _relay->ConnectionOf(userId).faults;
}

void RoomServer::JumpClock(double seconds) { _relay->JumpClock(seconds); }

void RoomServer::Respond(Exchange& exchange, const Fault& fault) {
    const HttpRequest& request = exchange.request;
    HttpResponse& response = exchange.response;
    if (fault.body) {
        response.status = fault.httpStatus;
        response.body = *fault.body;
    } else if (request.url == endpoint::HEALTH) response.status = HttpStatus::OK;
    else if (request.url == endpoint::LOGIN) response.status = LogIn(exchange);
    else if (request.url == endpoint::SOCKET) response.status = AdmitSocket(exchange);
    else response.status = HttpStatus::NOT_FOUND;
}

/// The device id is checked but not kept: a player is known by his account on the game server.
int RoomServer::LogIn(Exchange& exchange) {
    if (exchange.request.method != "POST") return HttpStatus::METHOD_NOT_ALLOWED;
    if (exchange.request.body.size() > MAX_LOGIN_SIZE) return HttpStatus::BAD_REQUEST;
    const WebForm form = WebForm::Decode(exchange.request.body);
    if (!IsSameSecret(form.Find(login::SERVER_KEY).value_or(""), _serverKey)) return HttpStatus::FORBIDDEN;
    if (!login::IsDeviceId(form.Find(login::DEVICE).value_or(""))) return HttpStatus::BAD_REQUEST;
    exchange.response.headers.Set("Content-Type", "application/json");
    exchange.response.body = Json::Object({{login::TOKEN, _token}}).ToText();
    return HttpStatus::OK;
}

int RoomServer::AdmitSocket(Exchange& exchange) {
    if (_socketCount >= _limits.sockets) return HttpStatus::SERVICE_UNAVAILABLE;
    if (!IsSameSecret(exchange.request.headers.Find(login::TOKEN_HEADER).value_or(""), _token))
        return HttpStatus::FORBIDDEN;
    exchange.takeOver = [this, &exchange](TcpStream stream) {
        OpenSocket(std::move(stream), exchange.request.headers);
    };
    return HttpStatus::OK;
}

/// The answer leaves under the lock, so the next poll has the socket as soon as its client can write.
void RoomServer::OpenSocket(TcpStream stream, const HttpHeaders& request) {
    const std::lock_guard lock(_arrivalsMutex);
    if (_socketCount >= _limits.sockets) return;
    auto socket = std::make_unique<WebSocket>(std::move(stream), _limits.messageBytes, request);
    socket->Flush();
    _arrivals.push_back(std::move(socket));
    ++_socketCount;
}

}  // namespace backend
