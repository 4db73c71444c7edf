/*
 * Sends each question as a single datagram under a fresh number, then waits frame by frame until
 * an answer with that number is filed or the deadline passes. A question is not sent again. All
 * waiting questions share one socket, so whichever drains it may file the answer of another.
 */
#include "realtime/NameServerLink.h"

#include "realtime/NameServerProtocol.h"

namespace realtime {

using engine::Json;

engine::Task<std::optional<Json>> NameServerLink::Ask(std::shared_ptr<NameServerLink> link, Json question,
                                                      double seconds, engine::PartOfWait) {
    const std::int64_t number = ++link->_lastNumber;
    // The reference outlives changes by other questions, because a map does not move its entries.
    const std::optional<Json>& answer = link->_openQuestions[number];
    const engine::Finally close([&] { link->_openQuestions.erase(number); });
    question.Set(protocol::NUMBER, number);
    link->_socket.Send(link->_server, question.ToText());

    const double deadline = engine::Time().real + seconds;
    while (!answer && engine::Time().real < deadline) {
        co_await engine::NextFrame();
        link->ReceiveAll();
    }
    co_return answer;
}

void NameServerLink::ReceiveAll() {
    while (const auto datagram = _socket.Receive()) {
        if (datagram->sender != _server) continue;
        const auto answer = Json::TryParse(datagram->bytes);
        if (!answer) continue;
        // An answer without a number is looked up as 0, which no question has, since counting
        // starts at 1.
        const auto question = _openQuestions.find((*answer)[protocol::NUMBER].IntegerOr(0));
        if (question != _openQuestions.end()) question->second = answer;
    }
}

}  // namespace realtime
