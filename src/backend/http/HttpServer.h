#pragma once
#include <chrono>
#include <functional>
#include <memory>
#include <string>
#include <thread>

#include "engine/network/HttpRequest.h"
#include "engine/network/HttpResponse.h"

namespace backend {

/// One request and the answer that it is being given.
struct Exchange {
    /// Waits, but not longer than the client stays and the server runs; says whether they do.
    bool WaitWhileConnected(std::chrono::milliseconds time) const;

    engine::HttpRequest request;  ///< its url is the path
    engine::HttpResponse response;
    bool dropsConnection = false;  ///< the answer breaks off behind its headers
    int socket = -1;
};

/// Listens on loopback from its construction to its end, and hands each request to one function on a thread of a pool.
class HttpServer {
public:
    using Handler = std::function<void(Exchange&)>;

    /// Port 0 is any free one. Throws when the port is taken.
    explicit HttpServer(int port);
    /// Closes every connection at once.
    ~HttpServer();

    /// "http://127.0.0.1:PORT"
    const std::string& Address() const { return _address; }
    /// Requests wait until this is called.
    void Serve(Handler handler);

private:
    class Listener;
    std::unique_ptr<Listener> _listener;
    std::string _address;
    std::jthread _thread;
};

}  // namespace backend
