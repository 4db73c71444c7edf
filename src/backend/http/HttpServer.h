#pragma once
#include <chrono>
#include <functional>
#include <memory>
#include <string>

#include "backend/http/Listening.h"
#include "engine/network/HttpRequest.h"
#include "engine/network/HttpResponse.h"
#include "engine/network/TcpStream.h"

namespace backend {

/// One request and its response.
struct Exchange {
    /// Waits for this time, and returns true. Returns false at once when the client disconnects or the server stops.
    bool WaitWhileConnected(std::chrono::milliseconds time) const;

    engine::HttpRequest request;  ///< its url is the path
    std::string query;            ///< what follows the path's "?", as it was sent
    engine::HttpResponse response;
    bool dropsConnection = false;  ///< the connection is closed after the response's headers
    /// Set by a handler whose work would delay other requests: it is done elsewhere before the response is sent, in
    /// turn for each sender.
    std::function<void()> slowWork;
    /// Set by a test's fault that only waits, on a thread of its own. It comes before the slow work, and may set that.
    std::function<void()> delay;
    /// Set by a handler that switches to another protocol: it receives the connection, and no response is sent.
    std::function<void(engine::TcpStream)> takeOver;
    int socket = -1;
};

/// An HTTP server that listens while it exists. One thread does the I/O of all connections, so an idle or slow client
/// delays no other; another passes the complete requests to the handler, one at a time, and each sender gets his turn.
class HttpServer {
public:
    using Handler = std::function<void(Exchange&)>;

    /// Throws when the port is taken.
    explicit HttpServer(const Listening& listening);
    /// Closes every connection at once.
    ~HttpServer();

    /// "http://127.0.0.1:PORT", or "https://HOST:PORT"
    const std::string& Address() const { return _address; }
    int Port() const;
    /// Starts to handle requests. Those that arrive earlier wait.
    void Serve(Handler handler);

private:
    class Listener;
    std::unique_ptr<Listener> _listener;
    std::string _address;
};

}  // namespace backend
