/*
 * Runs one health request at a time as a task and lets the caller poll for its outcome. Starting
 * again cancels the request before it and clears its result.
 */
#include "realtime/nakama/emulation/NakamaPing.h"

#include "engine/network/Http.h"
#include "realtime/wire/Envelope.h"

namespace Nakama::Realtime::Emulation::Name {

using namespace engine;

namespace {
constexpr double TIMEOUT_SECONDS = 1;
}

bool NakamaPing::StartPing(const std::string& address) {
    _cts.Cancel();
    ++_pingId;
    successful = _hasResult = false;
    _pingTask.emplace(PingAsync(address, _cts.Token()));
    return true;
}

Task<bool> NakamaPing::PingAsync(std::string address, CancelToken token) {
    // An address "a?b" is cut to "a"; without a "?", find returns npos and substr keeps the whole
    // address.
    HttpRequest request = HttpRequest::Get(address.substr(0, address.find('?')) + realtime::endpoint::HEALTH);
    request.timeout = TIMEOUT_SECONDS;
    request.maxAnswerSize = MAX_UNSIGNED_ANSWER_SIZE;
    const HttpResponse response = co_await SendWebRequest(request, token);
    co_return response.IsSuccess() && response.HasSuccessStatus();
}

bool NakamaPing::Done() {
    // The task's result is taken just once: later polls return `_hasResult`, and before any start
    // that is false.
    if (_hasResult || !_pingTask || !_pingTask->IsOver()) return _hasResult;
    _hasResult = true;
    successful = _pingTask->Take();
    if (!successful) LogWarning("[NakamaPing#{}] Ping failed.", _pingId);
    return true;
}

}  // namespace Nakama::Realtime::Emulation::Name
