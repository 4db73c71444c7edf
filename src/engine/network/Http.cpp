/*
 * Runs HTTP requests as tasks. SendWebRequest gives a transfer to one shared thread, whose
 * callback posts the answer through OnMainThread into a Completion that the task awaits.
 * HttpClient builds on it in layers: SendOrThrow turns broken transfers into exceptions, and
 * BodyOf does the same for statuses outside 200 to 299.
 */
#include "engine/network/Http.h"

#include <curl/curl.h>

#include "engine/async/Waits.h"
#include "engine/network/HttpThread.h"
#include "engine/network/HttpTransfer.h"
#include "engine/network/Tls.h"

namespace engine {

namespace {

// The thread starts with the first request and then serves all later ones, so that they can share
// connections.
HttpThread& SharedThread() {
    static HttpThread thread;
    return thread;
}

HttpResponse TimedOut() {
    HttpResponse response;
    response.result = HttpResult::Timeout;
    response.error = "Request timeout";
    response.errorCode = CURLE_OPERATION_TIMEDOUT;
    return response;
}

Task<HttpResponse> SendOrThrow(HttpRequest request, CancelToken token, PartOfWait = {}) {
    HttpResponse response = co_await SendWebRequest(std::move(request), token);
    // Must come first, since a timeout also has an error code and would end as an HttpRequestError
    // below.
    if (response.result == HttpResult::Timeout) throw HttpTransferAborted(response.error, true);
    // A status shows that the answer had begun before the connection broke. With status 0 the same
    // code is an HttpRequestError.
    if (response.errorCode == CURLE_RECV_ERROR && response.status != 0)
        throw HttpTransferAborted(fmt::format("Error {}: {}", response.errorCode, response.error), false);
    if (response.errorCode != 0) throw HttpRequestError(response.error, response.errorCode);
    co_return response;
}

Task<std::string> BodyOf(Task<HttpResponse> answer, PartOfWait = {}) {
    HttpResponse response = co_await answer;
    if (!response.HasSuccessStatus())
        throw HttpRequestError(fmt::format("HTTP {} {}", response.status, response.reason), CURLE_HTTP_RETURNED_ERROR);
    co_return std::move(response.body);
}

}  // namespace

Task<HttpResponse> SendWebRequest(HttpRequest request, CancelToken token, PartOfWait) {
    token.ThrowIfCancelled();
    HttpThread& thread = SharedThread();
    const double timeout = request.timeout;
    const auto transfer = std::make_shared<HttpTransfer>(std::move(request), TrustedCertificates());

    Completion<std::shared_ptr<HttpResponse>> answer;
    thread.Start(transfer, [answer](HttpResponse response) mutable {
        OnMainThread([answer = std::move(answer), response = std::move(response)]() mutable {
            answer.Set(std::make_shared<HttpResponse>(std::move(response)));
        });
    });
    // Runs on each way out, also when waiting throws. After a normal end the thread has dropped
    // the entry, and this does nothing.
    const Finally abort([&] { thread.Abort(*transfer); });

    // The time is counted by the game's clock, which a test or a fast run drives.
    if (timeout > 0 && co_await AnyOf(answer, RealSeconds(timeout)) == 1) co_return TimedOut();
    co_return std::move(*co_await answer);
}

Task<HttpResponse> HttpClient::Send(HttpRequest request, CancelToken token) const {
    request.proxy = proxy;
    request.timeout = timeout;
    return SendOrThrow(std::move(request), token);
}

Task<std::string> HttpClient::GetBytes(std::string url, CancelToken token) const {
    return BodyOf(Send(HttpRequest::Get(std::move(url)), token));
}

}  // namespace engine
