/*
 * Records requests and applies scripted faults before a responder answers. Handle takes the fault
 * from Note, then responds at once or leaves a delayed step in the exchange. One mutex guards the
 * script, the counts and the kept requests, and it is free again before the responder runs.
 */
#include "backend/Traffic.h"

#include "backend/http/HttpServer.h"
#include "engine/async/Clock.h"
#include "engine/async/UnderWay.h"

namespace backend {

using namespace engine;

namespace {
/// Waits in game time; false if the client disconnects meanwhile.
bool Linger(const Exchange& exchange, double seconds) {
    const Date end = Now() + std::chrono::duration_cast<Date::duration>(std::chrono::duration<double>(seconds));
    const DelayedOnPurpose delay([&] { return Now() < end && exchange.WaitWhileConnected({}); });
    // The end is in game time, which need not run like real time, so the clock is asked again
    // after each short wait.
    while (Now() < end)
        if (!exchange.WaitWhileConnected(std::chrono::milliseconds(1))) return false;
    return true;
}
}  // namespace

void Traffic::Handle(Exchange& exchange, const Responder& respond) {
    const Fault fault = Note(exchange.request);
    exchange.dropsConnection = fault.dropsConnection;
    if (fault.delay <= 0) return respond(exchange, fault);
    // `fault` and `respond` are copied because this runs after Handle has returned; the exchange
    // is only referred to and must still exist then.
    exchange.delay = [&exchange, fault, respond] {
        if (Linger(exchange, fault.delay)) return respond(exchange, fault);
        // The client has gone, so the responder is not called and the request has no effect.
        exchange.response.status = HttpStatus::SERVICE_UNAVAILABLE;
        exchange.dropsConnection = true;
    };
}

void Traffic::Script(const std::string& path, Fault fault) {
    const std::lock_guard lock(_mutex);
    _script[path].push_back(std::move(fault));
}

void Traffic::ClearScript() {
    const std::lock_guard lock(_mutex);
    _script.clear();
}

void Traffic::KeepRequests() {
    const std::lock_guard lock(_mutex);
    _keepsRequests = true;
}

int Traffic::Count(const std::string& path) const {
    const std::lock_guard lock(_mutex);
    const auto count = _counts.find(path);
    // Also 0 for requests that came before KeepRequests.
    return count == _counts.end() ? 0 : count->second;
}

std::vector<ReceivedRequest> Traffic::Received(const std::string& path) const {
    const std::lock_guard lock(_mutex);
    std::vector<ReceivedRequest> requests;
    for (const ReceivedRequest& request : _received)
        if (path == ANY_PATH || path == request.url) requests.push_back(request);
    return requests;
}

void Traffic::ForgetReceived() {
    const std::lock_guard lock(_mutex);
    // The counts stay, so Count goes on from its former total.
    _received.clear();
}

Fault Traffic::Note(const engine::HttpRequest& request) {
    const std::lock_guard lock(_mutex);
    if (_keepsRequests) {
        ++_counts[request.url];
        ++_counts[ANY_PATH];
        _received.push_back({request});
        if (_received.size() > KEPT_REQUESTS) _received.pop_front();
    }

    auto scripted = _script.find(request.url);
    // Faults for any path apply only while the request's own path has none.
    if (scripted == _script.end()) scripted = _script.find(ANY_PATH);
    if (scripted == _script.end()) return {};

    std::deque<Fault>& faults = scripted->second;
    // Copied first, since the next line may remove it. A fault with `times` of 3 serves three
    // requests.
    Fault fault = faults.front();
    if (--faults.front().times <= 0) faults.pop_front();
    // An empty queue must not stay: the next request would read its front, and faults for any path
    // would not get their turn.
    if (faults.empty()) _script.erase(scripted);
    return fault;
}

}  // namespace backend
