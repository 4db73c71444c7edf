#include "backend/http/HttpServer.h"

#include <fmt/format.h>
#include <httplib.h>
#include <poll.h>

#include <mutex>
#include <set>

namespace backend {

namespace {

constexpr const char* LOOPBACK = "127.0.0.1";
constexpr std::size_t MAX_CONNECTIONS = 24;
constexpr std::size_t MAX_BODY_SIZE = 16 << 20;
constexpr int IDLE_SECONDS = 5;

/// The connection that this thread of the pool serves.
thread_local int servedSocket = -1;

void Send(const Exchange& exchange, httplib::Response& response) {
    response.status = exchange.response.status;
    for (const auto& [name, value] : exchange.response.headers) response.set_header(name, value);
    if (exchange.dropsConnection)
        response.set_content_provider(1, "text/plain",
                                      [](std::size_t, std::size_t, httplib::DataSink&) { return false; });
    else response.body = exchange.response.body;
}

/// What is left of the body would be taken for the next request on this connection.
void RefuseUnread(httplib::Response& response) {
    response.status = engine::HttpStatus::BAD_REQUEST;
    response.set_header("Connection", "close");
}

}  // namespace

bool Exchange::WaitWhileConnected(std::chrono::milliseconds time) const {
    pollfd hangUp{.fd = socket, .events = POLLRDHUP, .revents = 0};
    return poll(&hangUp, 1, int(time.count())) <= 0;
}

/// The library's server, which here knows its open connections: left alone it would wait for them when it stops.
class HttpServer::Listener : public httplib::Server {
public:
    ~Listener() override {
        if (svr_sock_ != INVALID_SOCKET) close(svr_sock_);
    }

    void Route(const HttpServer::Handler& handler) {
        const auto answer = [handler](const httplib::Request& request, httplib::Response& response, std::string body) {
            Exchange exchange;
            exchange.request.method = request.method;
            exchange.request.url = request.path;
            for (const auto& [name, value] : request.headers) exchange.request.headers.Add(name, value);
            exchange.request.body = std::move(body);
            exchange.socket = servedSocket;
            handler(exchange);
            Send(exchange, response);
        };
        Get(".*",
            [answer](const httplib::Request& request, httplib::Response& response) { answer(request, response, {}); });
        // Read through a ContentReader, a form may be longer than 8 KB.
        Post(".*", [answer](const httplib::Request& request, httplib::Response& response,
                            const httplib::ContentReader& read) {
            std::string body;
            const auto append = [&body](const char* bytes, std::size_t size) {
                return body.append(bytes, size).size() <= MAX_BODY_SIZE;
            };
            if (!request.is_multipart_form_data() && read(append)) answer(request, response, std::move(body));
            else RefuseUnread(response);
        });
    }

    /// The library lets only five connections wait to be accepted; a sixth would be held back for a second.
    void LengthenBacklog() { ::listen(svr_sock_, SOMAXCONN); }

    void StopAtOnce() {
        stop();
        const std::lock_guard lock(_mutex);
        _isStopped = true;
        for (socket_t socket : _sockets) shutdown(socket, SHUT_RDWR);
    }

private:
    bool process_and_close_socket(socket_t socket) override {
        servedSocket = socket;
        bool isClosed = !Admit(socket);
        const auto serveOne = [&](httplib::Stream& stream) { return process_request(stream, false, isClosed, {}); };
        while (!isClosed && httplib::detail::process_client_socket(socket, IDLE_SECONDS, 0, IDLE_SECONDS, 0, serveOne))
            continue;

        const std::lock_guard lock(_mutex);
        _sockets.erase(socket);
        close(socket);
        return true;
    }

    bool Admit(socket_t socket) {
        const std::lock_guard lock(_mutex);
        _sockets.insert(socket);
        return !_isStopped;
    }

    std::mutex _mutex;
    std::set<socket_t> _sockets;
    bool _isStopped = false;
};

HttpServer::HttpServer(int port) : _listener(std::make_unique<Listener>()) {
    _listener->set_tcp_nodelay(true);
    _listener->set_payload_max_length(MAX_BODY_SIZE);
    _listener->new_task_queue = [] { return std::make_unique<httplib::ThreadPool>(MAX_CONNECTIONS).release(); };
    // Without the library's SO_REUSEPORT: a second server on the same port is to fail.
    _listener->set_socket_options([](socket_t socket) {
        const int yes = 1;
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof(yes));
    });

    const int boundPort = port == 0 ? _listener->bind_to_any_port(LOOPBACK) : port;
    if (port == 0 ? boundPort < 0 : !_listener->bind_to_port(LOOPBACK, port))
        throw std::runtime_error(fmt::format("Cannot listen on {}:{}", LOOPBACK, port));
    _listener->LengthenBacklog();
    _address = fmt::format("http://{}:{}", LOOPBACK, boundPort);
}

HttpServer::~HttpServer() { _listener->StopAtOnce(); }

void HttpServer::Serve(Handler handler) {
    _listener->Route(handler);
    _thread = std::jthread([this] { _listener->listen_after_bind(); });
    while (!_listener->is_running()) std::this_thread::yield();  // before that it would not hear of a stop
}

}  // namespace backend
