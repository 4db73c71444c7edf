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

/// One request and the answer that it is being given.
struct Exchange {
    /// Waits, but not longer than the client stays and the server runs; says whether they do.
    bool WaitWhileConnected(std::chrono::milliseconds time) const;

    engine::HttpRequest request;  ///< its url is the path
    std::string query;            ///< what follows the path's "?", as it was sent
    engine::HttpResponse response;
    bool dropsConnection = false;  ///< the answer breaks off behind its headers
    /// A handler that has to wait leaves the rest of its work here. It runs on its own thread before the answer leaves.
    std::function<void()> slowWork;
    /// A handler that switches to another protocol gets the connection here, and no answer is sent for it.
    std::function<void(engine::TcpStream)> takeOver;
    int socket = -1;
};

/// Listens from its construction to its end. One thread moves the bytes of all connections, so an idle or
/// slow client delays nobody; another hands the complete requests to one function, one at a time.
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
    /// Requests wait until this is called.
    void Serve(Handler handler);

private:
    class Listener;
    std::unique_ptr<Listener> _listener;
    std::string _address;
};

}  // namespace backend
