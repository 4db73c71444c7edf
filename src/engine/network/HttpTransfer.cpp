/*
 * Sets up a libcurl handle for one request and gathers its answer. The constructor sets every
 * option, the callbacks then fill the response while the transfer runs, and Finish adds the
 * outcome and moves the response out, so it is meant to be called once. The handle keeps raw
 * pointers to this object, its body, header list and error buffer, so the object must stay in
 * place until the transfer has ended.
 */
#include "engine/network/HttpTransfer.h"

#include <curl/curl.h>
#include <fmt/format.h>

#include <charconv>
#include <stdexcept>

#include "engine/network/Uri.h"
#include "engine/text/Strings.h"

namespace engine {

namespace {

HttpResult ResultOf(CURLcode code) {
    switch (code) {
        case CURLE_OPERATION_TIMEDOUT: return HttpResult::Timeout;
        case CURLE_BAD_CONTENT_ENCODING:
        // This is what libcurl reports when OnHeaderLine or OnBodyBytes refuses its data. A
        // redirect stopped by OnBeforeSending falls under the default.
        case CURLE_WRITE_ERROR: return HttpResult::DataProcessingError;
        default: return HttpResult::ConnectionError;
    }
}

// A URL that cannot be parsed matches nothing, not even itself.
bool HaveSameOrigin(const std::string& firstUrl, const std::string& secondUrl) {
    const auto first = Uri::Parse(firstUrl), second = Uri::Parse(secondUrl);
    return first && second && EqualsIgnoringCase(first->scheme, second->scheme) &&
           EqualsIgnoringCase(first->host, second->host) && first->port == second->port;
}

void SetTrust(CURL* handle, std::string certificates) {
    // libcurl must copy the text, since this string is gone when the function returns.
    curl_blob text{certificates.data(), certificates.size(), CURL_BLOB_COPY};
    if (!certificates.empty()) curl_easy_setopt(handle, CURLOPT_CAINFO_BLOB, &text);
}

}  // namespace

HttpTransfer::HttpTransfer(HttpRequest request, const std::string& trustedCertificates)
    : _request(std::move(request)),
      _headerLines(nullptr, curl_slist_free_all),
      _handle(curl_easy_init(), curl_easy_cleanup) {
    // The header does not include libcurl's, so it fixes the buffer's size itself. libcurl may
    // write up to CURL_ERROR_SIZE bytes into it.
    static_assert(std::tuple_size_v<decltype(_errorText)> >= CURL_ERROR_SIZE);
    CURL* const handle = Handle();
    curl_easy_setopt(handle, CURLOPT_URL, _request.url.c_str());
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
    // Once a request begins with https, no redirect may take it to plain http.
    const bool isSecure = EqualsIgnoringCase(_request.url.substr(0, _request.url.find(':')), "https");
    curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, isSecure ? "https" : "http,https");
    // With a limit of 0 the redirect itself is the answer, instead of an error about too many
    // redirects.
    curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, long(_request.redirectLimit > 0));
    curl_easy_setopt(handle, CURLOPT_MAXREDIRS, long(_request.redirectLimit));
    curl_easy_setopt(handle, CURLOPT_ACCEPT_ENCODING, "gzip, deflate");
    // Keeps libcurl from using signals for timeouts, which is not safe in a program with several
    // threads.
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(handle, CURLOPT_QUICK_EXIT, 1L);  // an aborted transfer does not wait for its name lookup
    curl_easy_setopt(handle, CURLOPT_ERRORBUFFER, _errorText.data());
    curl_easy_setopt(handle, CURLOPT_PREREQFUNCTION, OnBeforeSending);
    curl_easy_setopt(handle, CURLOPT_PREREQDATA, this);
    curl_easy_setopt(handle, CURLOPT_HEADERFUNCTION, OnHeaderLine);
    curl_easy_setopt(handle, CURLOPT_HEADERDATA, this);
    curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, OnBodyBytes);
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, this);
    SetTrust(handle, trustedCertificates);
    SetMethodAndBody();
    SetHeaders();
    SetProxy();
}

void HttpTransfer::SetMethodAndBody() {
    if (_request.method == "POST" || !_request.body.empty()) {
        // The explicit size lets the body hold zero bytes. libcurl does not copy the body, so
        // _request must keep it unchanged.
        curl_easy_setopt(Handle(), CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(_request.body.size()));
        curl_easy_setopt(Handle(), CURLOPT_POSTFIELDS, _request.body.data());
    }
    // NOBODY is needed for HEAD, as a mere change of the method's name would leave libcurl waiting
    // for a body. A PUT with a body is set up as a POST above and only renamed here.
    if (_request.method == "HEAD") curl_easy_setopt(Handle(), CURLOPT_NOBODY, 1L);
    else if (_request.method != "POST") curl_easy_setopt(Handle(), CURLOPT_CUSTOMREQUEST, _request.method.c_str());
}

void HttpTransfer::SetHeaders() {
    const auto append = [this](const std::string& line) {
        // Appending returns the head of the list, which is new for the first line, so ownership is
        // given up and taken again.
        _headerLines.reset(curl_slist_append(_headerLines.release(), line.c_str()));
    };
    for (const auto& [name, value] : _request.headers) {
        // libcurl takes "Name:" as an order to leave the header out; "Name;" sends it with an
        // empty value.
        const std::string line = value.empty() ? name + ";" : fmt::format("{}: {}", name, value);
        // A line break would begin another header line, so the constructor throws before anything
        // is sent.
        if (line.find_first_of("\r\n") != line.npos) throw std::invalid_argument("A header holds a line break");
        append(line);
    }
    append("Expect:");  // or the library asks the server first whether it takes a long body
    curl_easy_setopt(Handle(), CURLOPT_HTTPHEADER, _headerLines.get());
}

void HttpTransfer::SetProxy() {
    const HttpProxy& proxy = _request.proxy;
    curl_easy_setopt(Handle(), CURLOPT_PROXY, proxy.address.c_str());
    curl_easy_setopt(Handle(), CURLOPT_NOPROXY, "");
    // Otherwise the proxy's reply to CONNECT would reach OnHeaderLine, and its status would make
    // the first request look like a redirect.
    curl_easy_setopt(Handle(), CURLOPT_SUPPRESS_CONNECT_HEADERS, 1L);
    if (proxy.user.empty() && proxy.password.empty()) return;
    curl_easy_setopt(Handle(), CURLOPT_PROXYUSERNAME, proxy.user.c_str());
    curl_easy_setopt(Handle(), CURLOPT_PROXYPASSWORD, proxy.password.c_str());
}

/// Stops a redirect that would take the body, which may hold a session token, to another origin.
int HttpTransfer::OnBeforeSending(HttpTransfer* self, char*, char*, int, int) {
    // A status is known before sending only if an earlier answer came in on this transfer.
    const bool isRedirected = self->_response.status != 0;
    if (!isRedirected || self->_request.body.empty()) return CURL_PREREQFUNC_OK;
    const char *url = "", *method = "";
    curl_easy_getinfo(self->Handle(), CURLINFO_EFFECTIVE_URL, &url);
    curl_easy_getinfo(self->Handle(), CURLINFO_EFFECTIVE_METHOD, &method);
    // After a 303 a POST goes on as a GET without the body and may go anywhere. After a 307 it
    // stays a POST and needs the same origin.
    const bool dropsBody = method != self->_request.method;
    return dropsBody || HaveSameOrigin(self->_request.url, url) ? CURL_PREREQFUNC_OK : CURL_PREREQFUNC_ABORT;
}

/// Also gets the lines behind a chunked body, which the library would take for ever.
std::size_t HttpTransfer::OnHeaderLine(char* bytes, std::size_t, std::size_t size, HttpTransfer* self) {
    constexpr std::size_t MOST_HEADER_BYTES = 1 << 20;  // of all redirects together
    // Returning anything but the size makes libcurl fail the transfer.
    if (self->_headerBytes += size; self->_headerBytes > MOST_HEADER_BYTES) return 0;
    const std::string_view line = Trim({bytes, size});
    if (line.starts_with("HTTP/")) self->ReadStatusLine(line);
    else if (line.empty()) self->_response.secondsToHeaders = self->SecondsSinceStart();
    else if (const std::size_t colon = line.find(':'); colon != line.npos)
        self->_response.headers.Add(std::string(line.substr(0, colon)), std::string(Trim(line.substr(colon + 1))));
    return size;
}

/// "HTTP/1.1 404 Not Found" begins an answer: what a redirect sent before it is forgotten.
void HttpTransfer::ReadStatusLine(std::string_view line) {
    _response = {};
    // For the example, rest is "404 Not Found"; from_chars stores 404 and stops there, and the
    // trimmed remainder is the reason. A line without a space leaves rest empty and the status 0.
    const std::string_view rest = Trim(line.substr(std::min(line.find(' '), line.size())));
    const char* const end = rest.data() + rest.size();
    // NOLINTNEXTLINE(bugprone-suspicious-stringview-data-usage): the end is passed too
    _response.reason = Trim({std::from_chars(rest.data(), end, _response.status).ptr, end});
}

/// The game's clock moves in whole frames, but it is the one that may run ahead.
double HttpTransfer::SecondsSinceStart() const {
    using Seconds = std::chrono::duration<double>;
    return std::max<Seconds>(Now() - _startTime, std::chrono::steady_clock::now() - _realStartTime).count();
}

std::size_t HttpTransfer::OnBodyBytes(char* bytes, std::size_t, std::size_t size, HttpTransfer* self) {
    std::string& body = self->_response.body;
    // With a limit of 10 and 8 bytes held, 2 more still fit, but 3 fail the transfer. The body is
    // cleared so that no partial one is handed out.
    if (body.size() + size > self->_request.maxAnswerSize) {
        body.clear();
        return CURL_WRITEFUNC_ERROR;
    }
    body.append(bytes, size);
    return size;
}

HttpResponse HttpTransfer::Finish(int code) {
    const char* address = nullptr;
    if (curl_easy_getinfo(Handle(), CURLINFO_PRIMARY_IP, &address) == CURLE_OK && address) _response.address = address;
    // Status and headers that arrived before the failure are kept; SendOrThrow needs the status to
    // recognise an answer broken off midway.
    if (code != CURLE_OK) {
        _response.result = ResultOf(CURLcode(code));
        _response.errorCode = code;
        _response.error = curl_easy_strerror(CURLcode(code));
        if (_errorText[0]) _response.error += fmt::format(" ({})", _errorText.data());
    } else if (_response.status >= HttpStatus::BAD_REQUEST) {
        _response.result = HttpResult::ProtocolError;
        // Trim removes the space that an empty reason leaves, as in HTTP/2, which sends none.
        _response.error = Trim(fmt::format("HTTP {} {}", _response.status, _response.reason));
    }
    return std::move(_response);
}

}  // namespace engine
