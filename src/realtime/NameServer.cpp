/*
 * Answers JSON questions on a loopback socket, which it empties every frame. A ping is answered
 * after its region's round trip, any other question with the region list or a refusal. Each answer
 * is a coroutine, so a delayed one holds up neither the frame nor the others.
 */
#include "realtime/NameServer.h"

#include "realtime/NameServerProtocol.h"

namespace realtime {

using namespace protocol;
using engine::Json;

NameServer::NameServer(std::string appId, std::vector<std::string> regions)
    : _appId(std::move(appId)), _regions(std::move(regions)) {
    for (const std::string& region : _regions) _roundTrips[region] = 0;
}

std::string NameServer::Address() const { return fmt::format("udp://127.0.0.1:{}", _socket.Port()); }

void NameServer::Initialize() { engine::EveryFrame().Subscribe(engine::On<&NameServer::AnswerAll>(this)); }

void NameServer::AnswerAll() {
    while (const auto datagram = _socket.Receive()) {
        const auto question = Json::TryParse(datagram->bytes);
        // A silent server still takes the datagrams off the socket, so they are not answered late
        // when the manner changes.
        if (question && _manner != Manner::Silent) Answer(datagram->sender, *question);
    }
}

engine::Flow NameServer::Answer(engine::DatagramAddress client, Json question) {
    Json answer = Json::Object({{NUMBER, question[NUMBER].IntegerOr(0)}});
    double delay = _delay;
    if (question.Has(PING)) {
        const auto roundTrip = _roundTrips.find(question[PING].StringOr(""));
        // A ping of an unknown region gets no answer at all.
        if (roundTrip == _roundTrips.end()) co_return;
        delay = roundTrip->second;
    } else if (_manner == Manner::Refuses || question[APP_ID].StringOr("") != _appId) {
        answer.Set(REFUSED, "the application is not served here");
    } else {
        answer.Set(REGIONS, Json::ArrayOf(_regions));
    }

    if (delay > 0) co_await engine::RealSeconds(delay);
    _socket.Send(client, answer.ToText());
}

}  // namespace realtime
