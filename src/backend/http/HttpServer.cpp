#include "backend/http/HttpServer.h"

#include <fmt/format.h>
#include <poll.h>

#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/ip/v6_only.hpp>
#include <boost/asio/posix/stream_descriptor.hpp>
#include <boost/asio/post.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/beast/http/status.hpp>
#include <future>
#include <list>
#include <thread>

#include "backend/Allowance.h"
#include "backend/http/RequestReader.h"
#include "backend/http/Sender.h"
#include "backend/http/Turns.h"
#include "engine/core/Log.h"
#include "engine/network/SocketAddress.h"

namespace backend {

namespace asio = boost::asio;
using asio::ip::tcp;
using boost::system::error_code;
using namespace std::chrono_literals;

namespace {

/// Stays below the 1,024 files that a process may usually open.
constexpr std::size_t MAX_CONNECTIONS = 768, MOST_OF_A_SENDER = 200;
/// When requests and answers together take more memory than this, one above a fair share is dropped.
constexpr std::size_t MEMORY_BUDGET = 48 << 20, FAIR_SHARE = 64 << 10;
/// How long a client has to send a whole request, or to take a whole answer.
constexpr auto PATIENCE = 30s;
/// What answers may take of the line, for an address. A house of 16 players who start their games at once takes less.
constexpr double BYTES_PER_SECOND = 2 << 20, BYTES_AT_ONCE = 32 << 20;
constexpr auto ACCEPT_RETRY = 20ms;
constexpr int MOST_ACCEPTED_AT_ONCE = 100;
constexpr int SLOW_WORKERS = 2;

/// One client's socket, and the request or answer that is under way on it.
struct Connection {
    Connection(asio::io_context& io, int socket)
        : stream(socket),
          sender(engine::NetworkOf(stream.OtherAddress())),
          readiness(io, socket),
          deadline(io),
          pause(io) {}
    ~Connection() { readiness.release(); }

    engine::TcpStream stream;
    const std::string sender;                  ///< the address by which its requests take turns
    asio::posix::stream_descriptor readiness;  ///< waits for the stream's socket, which it does not own
    asio::steady_timer deadline, pause;
    std::optional<RequestReader> reader{std::in_place};  ///< none after the last request: further bytes are discarded
    std::unique_ptr<Exchange> exchange;                  ///< only while the handler has the request
    std::string outgoing;
    std::size_t sentBytes = 0, heldBytes = 0;
};
using ConnectionPtr = std::shared_ptr<Connection>;

std::string WireTextOf(const Exchange& exchange, bool isLast) {
    namespace http = boost::beast::http;
    const engine::HttpResponse& response = exchange.response;
    const std::string reason(http::obsolete_reason(http::int_to_status(unsigned(response.status))));
    std::string text = fmt::format("HTTP/1.1 {} {}\r\n", response.status, reason);
    for (const auto& [name, value] : response.headers) text += fmt::format("{}: {}\r\n", name, value);
    if (isLast) text += "Connection: close\r\n";
    if (exchange.dropsConnection) return text + "Content-Length: 1\r\n\r\n";
    text += fmt::format("Content-Length: {}\r\n\r\n", response.body.size());
    if (exchange.request.method != "HEAD") text += response.body;
    return text;
}

/// The wildcard address of IPv6 serves both families. A machine without IPv6 has only that of IPv4.
tcp::acceptor Listen(asio::io_context& io, const Listening& listening) {
    tcp::endpoint place(asio::ip::make_address(listening.LocalAddress()), std::uint16_t(listening.port));
    tcp::acceptor acceptor(io);
    error_code failure;
    acceptor.open(place.protocol(), failure);
    if (failure && place.address().is_unspecified()) place.address(asio::ip::address_v4::any());
    if (failure) acceptor.open(place.protocol());
    if (place.address().is_v6()) acceptor.set_option(asio::ip::v6_only(false));
    acceptor.set_option(tcp::acceptor::reuse_address(true));
    acceptor.bind(place);
    acceptor.listen();
    acceptor.non_blocking(true);
    return acceptor;
}

/// Turns an exception of the work into the response's status.
void Guarded(Exchange& exchange, const std::function<void()>& work) {
    try {
        work();
    } catch (const BadRequest& refusal) {
        exchange.response.status = refusal.status;
    } catch (const std::exception&) {
        engine::LogFailure("A request to the local server");
        exchange.response = {};
        exchange.response.status = engine::HttpStatus::INTERNAL_SERVER_ERROR;
    }
}

}  // namespace

bool Exchange::WaitWhileConnected(std::chrono::milliseconds time) const {
    pollfd hangUp{.fd = socket, .events = POLLRDHUP, .revents = 0};
    return poll(&hangUp, 1, int(time.count())) <= 0;
}

/// Accepts connections and takes each through reading, handling and answering. All but Handle runs on the I/O thread.
class HttpServer::Listener {
public:
    explicit Listener(const Listening& listening) : _acceptor(Listen(_io, listening)), _tls(listening.tls) {}

    ~Listener() {
        _io.stop();
        if (_ioThread.joinable()) _ioThread.join();
        for (const ConnectionPtr& connection : _connections) shutdown(connection->stream.Socket(), SHUT_RDWR);
    }

    int Port() const { return _acceptor.local_endpoint().port(); }

    void Serve(Handler handler) {
        _handler = std::move(handler);
        Accept();
        _ioThread = std::thread([this] { _io.run(); });
    }

private:
    /// Takes many at once, since they come in one line: nobody shall wait there while others are served.
    void Accept() {
        _acceptor.async_wait(tcp::acceptor::wait_read, [this](error_code) {
            for (int count = 0; count < MOST_ACCEPTED_AT_ONCE; ++count) {
                tcp::socket socket(_io);
                error_code error;
                _acceptor.accept(socket, error);
                if (error == asio::error::would_block) break;
                if (error) return RetryAccept(error);
                Admit(socket.release());
            }
            Accept();
        });
    }

    void Admit(int socket) {
        const ConnectionPtr connection = _connections.emplace_back(std::make_shared<Connection>(_io, socket));
        if (_tls) connection->stream.AcceptTls(*_tls);
        RestartDeadline(connection);
        Receive(connection);
        if (CountOf(connection->sender) > MOST_OF_A_SENDER) DropLongestWaiting(connection->sender);
        if (_connections.size() > MAX_CONNECTIONS) DropLongestWaiting(BusiestSender());
    }

    void RetryAccept(error_code error) {
        const bool hasMadeRoom = error == asio::error::no_descriptors && DropLongestWaiting(BusiestSender());
        _acceptRetry.expires_after(hasMadeRoom ? 0ms : ACCEPT_RETRY);
        _acceptRetry.async_wait([this](error_code) { Accept(); });
    }

    void Receive(const ConnectionPtr& connection) {
        connection->readiness.async_wait(asio::posix::descriptor_base::wait_read, [this, connection](error_code error) {
            if (error) return Close(connection);
            if (_readable.IsEmpty()) asio::post(_io, [this] { ReceiveNext(); });
            _readable.Add(connection->sender, connection);
        });
    }

    /// In turn, too: the beginning of an encrypted connection takes milliseconds. What arrives meanwhile gets into the
    /// queue before the next turn.
    void ReceiveNext() {
        const ConnectionPtr connection = _readable.TakeNext();
        if (!_readable.IsEmpty()) asio::post(_io, [this] { ReceiveNext(); });
        if (!connection->stream.IsOpen()) return;
        try {
            const std::size_t size = connection->stream.Read(_incoming);
            if (connection->reader) connection->reader->Append({_incoming.data(), size});
        } catch (const engine::ConnectionEnded&) {
            return Close(connection);
        }
        Read(connection);
    }

    void Read(const ConnectionPtr& connection) {
        try {
            if (auto request = connection->reader ? connection->reader->Next() : std::nullopt)
                return Dispatch(connection, std::move(*request));
        } catch (const BadRequest& refusal) {
            Exchange exchange;
            exchange.response.status = refusal.status;
            return Send(connection, exchange, true);
        }
        Receive(connection);
        Hold(*connection, connection->reader ? connection->reader->HeldBytes() : 0);
    }

    void Dispatch(const ConnectionPtr& connection, engine::HttpRequest request) {
        Hold(*connection, request.body.capacity());
        if (!connection->stream.IsOpen()) return;
        connection->exchange = std::make_unique<Exchange>();
        connection->exchange->request = std::move(request);
        connection->exchange->query = connection->reader->Query();
        connection->exchange->socket = connection->stream.Socket();
        connection->exchange->request.headers.Set(SENDER_HEADER, connection->sender);
        _worker.Add(connection->sender, [this, connection] { Handle(connection); });
    }

    /// Runs on the worker's thread.
    void Handle(const ConnectionPtr& connection) {
        Exchange& exchange = *connection->exchange;
        Guarded(exchange, [&] { _handler(exchange); });
        if (!exchange.delay) return Finish(connection);

        _delays.remove_if([](const auto& delay) { return delay.wait_for(0s) == std::future_status::ready; });
        _delays.push_back(std::async(std::launch::async, [this, connection, &exchange] {
            Guarded(exchange, exchange.delay);
            Finish(connection);
        }));
    }

    void Finish(const ConnectionPtr& connection) {
        if (!connection->exchange->slowWork) return HandBack(connection);
        _slowWorkers.Add(connection->sender, [this, connection] {
            Guarded(*connection->exchange, connection->exchange->slowWork);
            HandBack(connection);
        });
    }

    /// Lets the I/O thread answer.
    void HandBack(const ConnectionPtr& connection) {
        asio::post(_io, [this, connection] {
            const std::unique_ptr<Exchange> exchange = std::move(connection->exchange);
            if (exchange->takeOver && !exchange->dropsConnection) return HandOver(connection, *exchange);
            Send(connection, *exchange, exchange->dropsConnection || !connection->reader->KeepsAlive());
        });
    }

    void HandOver(const ConnectionPtr& connection, Exchange& exchange) {
        connection->readiness.release();
        try {
            exchange.takeOver(std::move(connection->stream));
        } catch (const engine::ConnectionEnded&) {  // NOLINT(bugprone-empty-catch): strangers get no log line
        }
        Close(connection);
    }

    void Send(const ConnectionPtr& connection, const Exchange& exchange, bool isLast) {
        if (isLast) connection->reader.reset();
        connection->outgoing = WireTextOf(exchange, isLast);
        connection->sentBytes = 0;
        RestartDeadline(connection);
        Hold(*connection, connection->outgoing.capacity());
        BeginToWrite(connection);
    }

    /// An answer waits while its receiver has got too much: a short request may have a long answer, and battles need
    /// the same line. On loopback there is no line to keep free.
    void BeginToWrite(const ConnectionPtr& connection) {
        if (!_tls || !connection->stream.IsOpen()) return Write(connection);
        const std::chrono::duration<double> now = std::chrono::steady_clock::now().time_since_epoch();
        Allowance& allowance = _sentBytes.Of(connection->sender, now.count());
        if (allowance.Left() < 0) {
            connection->pause.expires_after(
                std::chrono::milliseconds(1 - std::lround(allowance.Left() * 1000 / BYTES_PER_SECOND)));
            return connection->pause.async_wait([this, connection](error_code) { BeginToWrite(connection); });
        }
        allowance.Spend(double(connection->outgoing.size()));
        Write(connection);
    }

    /// After its last answer a connection is read to its end: closing it on unread bytes could discard the answer.
    void Write(const ConnectionPtr& connection) {
        if (!connection->stream.IsOpen()) return;
        try {
            connection->sentBytes +=
                connection->stream.Write(std::string_view(connection->outgoing).substr(connection->sentBytes));
        } catch (const engine::ConnectionEnded&) {
            return Close(connection);
        }
        if (connection->sentBytes < connection->outgoing.size())
            return connection->readiness.async_wait(asio::posix::descriptor_base::wait_write,
                                                    [this, connection](error_code) { Write(connection); });
        if (!connection->reader) shutdown(connection->stream.Socket(), SHUT_WR);
        std::string().swap(connection->outgoing);
        RestartDeadline(connection);
        Read(connection);
    }

    void RestartDeadline(const ConnectionPtr& connection) {
        connection->deadline.expires_after(PATIENCE);
        connection->deadline.async_wait([this, connection](error_code) {
            const bool isOverdue = connection->deadline.expiry() <= std::chrono::steady_clock::now();
            if (isOverdue && !connection->exchange) Close(connection);
        });
    }

    /// Books the memory that a connection takes now. Until the budget is met, the sender who holds the most loses his
    /// largest transfer.
    void Hold(Connection& connection, std::size_t bytes) {
        _heldBytes = _heldBytes - std::exchange(connection.heldBytes, bytes) + bytes;
        while (_heldBytes > MEMORY_BUDGET) {
            std::map<std::string, std::size_t> bytesOf;
            for (const ConnectionPtr& other : _connections) bytesOf[other->sender] += other->heldBytes;
            ConnectionPtr dropped;
            const auto rank = [&](const ConnectionPtr& other) {
                return std::pair(bytesOf[other->sender], other->heldBytes);
            };
            for (const ConnectionPtr& other : _connections)
                if (!other->exchange && other->heldBytes > FAIR_SHARE && (!dropped || rank(other) > rank(dropped)))
                    dropped = other;
            if (!dropped) return;
            Close(dropped);
        }
    }

    std::size_t CountOf(const std::string& sender) const {
        return std::size_t(
            std::ranges::count_if(_connections, [&](const auto& connection) { return connection->sender == sender; }));
    }

    /// Who has the most connections.
    std::string BusiestSender() const {
        std::map<std::string, int> counts;
        for (const ConnectionPtr& connection : _connections) ++counts[connection->sender];
        return counts.empty() ? ""
                              : std::ranges::max_element(counts, {}, &std::pair<const std::string, int>::second)->first;
    }

    /// Closes the sender's connection that has waited longest for its client; false if none waits.
    bool DropLongestWaiting(const std::string& sender) {
        ConnectionPtr oldest;
        for (const ConnectionPtr& connection : _connections)
            if (connection->sender == sender && !connection->exchange &&
                (!oldest || connection->deadline.expiry() < oldest->deadline.expiry()))
                oldest = connection;
        if (oldest) Close(oldest);
        return oldest != nullptr;
    }

    void Close(const ConnectionPtr& connection) {
        connection->readiness.release();
        connection->stream = {};
        connection->deadline.cancel();
        connection->pause.cancel();
        connection->reader.reset();
        _heldBytes -= std::exchange(connection->heldBytes, 0);
        std::erase(_connections, connection);
    }

    asio::io_context _io;
    tcp::acceptor _acceptor;
    asio::steady_timer _acceptRetry{_io};
    std::optional<engine::TlsContext> _tls;
    std::array<char, engine::TcpStream::READ_SIZE> _incoming;
    Handler _handler;
    std::vector<ConnectionPtr> _connections;
    TurnQueue<ConnectionPtr> _readable;  ///< ReceiveNext is posted while it holds any
    std::size_t _heldBytes = 0;
    Allowances _sentBytes{BYTES_PER_SECOND, BYTES_AT_ONCE};  ///< of the line, by address
    Turns _slowWorkers{SLOW_WORKERS};
    std::list<std::future<void>> _delays;
    Turns _worker{1};  // the last: its thread ends before what it uses
    std::thread _ioThread;
};

HttpServer::HttpServer(const Listening& listening) {
    const std::string host = engine::HostInUrl(listening.host);
    try {
        _listener = std::make_unique<Listener>(listening);
    } catch (const boost::system::system_error& failure) {
        throw std::runtime_error(
            fmt::format("Cannot listen on {}:{}: {}", host, listening.port, failure.code().message()));
    }
    _address = fmt::format("{}://{}:{}", listening.tls ? "https" : "http", host, Port());
}

HttpServer::~HttpServer() = default;

int HttpServer::Port() const { return _listener->Port(); }

void HttpServer::Serve(Handler handler) { _listener->Serve(std::move(handler)); }

}  // namespace backend
