/*
 * Runs Boost.Beast's WebSocket stream entirely in memory. Bytes given to Feed become the incoming
 * view, from which the library's waiting read copies, while all that the library writes collects
 * in the outgoing string. Its completions are queued as steps, and Run works through steps, reads
 * and finished messages until nothing can go on. Request or Accept has to come first, since a
 * successful handshake starts the first read. An error leaves Run as an exception and stays set,
 * so a later Run throws as well.
 */
#include "realtime/socket/WebSocketCodec.h"

#include <boost/asio/io_context.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/websocket/stream.hpp>
#include <deque>

namespace realtime {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace websocket = beast::websocket;
using beast::error_code;

namespace {

/// What the library's stream reads and writes, and the steps of its operations that are ready to run.
struct Buffers {
    std::string_view incoming;
    std::string outgoing;
    std::deque<std::move_only_function<void()>> steps;
    std::move_only_function<void()> waitingRead;
};

/// Queues the library's steps with their connection, so that running them takes no thread and no system call.
struct QueueExecutor {
    /// The library needs a context for a timer, which is never set here.
    // NOLINTNEXTLINE(bugprone-exception-escape): the library demands noexcept
    asio::execution_context& query(asio::execution::context_t) const noexcept {
        static asio::io_context context;
        return context;
    }
    // Promises that execute only queues a step, so require has nothing to change.
    static constexpr asio::execution::blocking_t query(asio::execution::blocking_t) noexcept {
        return asio::execution::blocking.never;
    }
    QueueExecutor require(asio::execution::blocking_t::never_t) const { return *this; }
    template <class Step> void execute(Step step) const { buffers->steps.emplace_back(std::move(step)); }
    bool operator==(const QueueExecutor&) const noexcept = default;

    Buffers* buffers;
};

/// Stands where the library expects a socket. A write always takes everything.
struct MemoryStream {
    using executor_type = QueueExecutor;

    executor_type get_executor() const noexcept { return {buffers}; }

    std::size_t read_some(const auto& target) {
        // Copies as much as fits and keeps the rest: of 10 bytes, a target of 4 leaves 6 for the
        // next read.
        const std::size_t size = asio::buffer_copy(target, asio::buffer(buffers->incoming));
        buffers->incoming.remove_prefix(size);
        return size;
    }
    std::size_t write_some(const auto& source) {
        for (const asio::const_buffer piece : beast::buffers_range_ref(source))
            buffers->outgoing.append(static_cast<const char*>(piece.data()), piece.size());
        return asio::buffer_size(source);
    }
    std::size_t read_some(const auto& target, error_code& error) { return error = {}, read_some(target); }
    std::size_t write_some(const auto& source, error_code& error) { return error = {}, write_some(source); }

    template <class Target, class Handler> void async_read_some(const Target& target, Handler&& handler) {
        // Copying is put off until Run finds incoming bytes; done at once, it could report a size
        // of 0.
        buffers->waitingRead = [this, target, handler = std::forward<Handler>(handler)]() mutable {
            handler(error_code(), read_some(target));
        };
    }
    template <class Source, class Handler> void async_write_some(const Source& source, Handler&& handler) {
        // The bytes are copied now, but the handler runs as a later step: Asio forbids calling it
        // from inside the function that starts the operation.
        buffers->steps.emplace_back([size = write_some(source), handler = std::forward<Handler>(handler)]() mutable {
            handler(error_code(), size);
        });
    }

    Buffers* buffers;
};

// The library finds this by argument-dependent lookup when a connection closes. With no socket to
// shut down, it just reports success in a later step.
template <class Handler> void async_teardown(beast::role_type, MemoryStream& stream, Handler&& handler) {
    stream.buffers->steps.emplace_back([handler = std::forward<Handler>(handler)]() mutable { handler(error_code()); });
}
[[maybe_unused]] void beast_close_socket(MemoryStream&) {}

}  // namespace

/// The library's stream, with one read always under way once it is open.
class WebSocketCodec::Protocol {
public:
    explicit Protocol(std::size_t maxMessageSize) {
        stream.binary(true);
        stream.auto_fragment(false);
        // A longer message fails the read, which Run turns into ProtocolBroken.
        stream.read_message_max(maxMessageSize);
        stream.control_callback([this](websocket::frame_type type, beast::string_view text) {
            if (type == websocket::frame_type::pong) lastPong.assign(text.data(), text.size());
        });
    }

    void Open(error_code error) {
        isOpen = !error;
        if (error) failure = error;
        else ReadNext();
    }

    /// Goes on until the incoming bytes are used up.
    void Run(const Receiver& receiver) {
        while (!failure) {
            // A finished message goes first, because the next read starts only after its delivery.
            // The waiting read is taken out of its slot before it runs, since the library may put
            // the next one there.
            if (std::exchange(hasMessage, false)) Deliver(receiver);
            else if (!buffers.steps.empty()) RunStep();
            else if (buffers.waitingRead && !buffers.incoming.empty()) std::exchange(buffers.waitingRead, nullptr)();
            else return;
        }
        isOpen = false;
        if (failure == websocket::error::closed) throw engine::ConnectionEnded("the other side closed the socket");
        if (failure != websocket::error::upgrade_declined) throw ProtocolBroken(failure.message());
        throw ProtocolBroken(fmt::format("the server answered with HTTP {}", answer.result_int()));
    }

    // Declared before the stream, which is built with a pointer to it. Callbacks hold pointers to
    // this object too, so a Protocol must stay where it was built.
    Buffers buffers;
    websocket::stream<MemoryStream, false> stream{MemoryStream{&buffers}};
    websocket::response_type answer;
    error_code failure;
    std::string lastPong;
    bool isOpen = false, hasMessage = false;

private:
    void ReadNext() {
        stream.async_read(_message, [this](error_code error, std::size_t) {
            failure = error;
            hasMessage = !error;
        });
    }

    void Deliver(const Receiver& receiver) {
        receiver({static_cast<const std::uint8_t*>(_message.data().data()), _message.size()});
        // Emptied before the next read, which would append to it. A buffer grown by a long message
        // can then give back all its memory.
        _message.clear();
        if (_message.capacity() > engine::TcpStream::READ_SIZE) _message.shrink_to_fit();
        ReadNext();
    }

    void RunStep() {
        auto step = std::move(buffers.steps.front());
        buffers.steps.pop_front();
        step();
    }

    beast::flat_buffer _message;
};

WebSocketCodec::WebSocketCodec(std::size_t maxMessageSize) : _protocol(std::make_unique<Protocol>(maxMessageSize)) {}

WebSocketCodec::~WebSocketCodec() = default;

void WebSocketCodec::Request(const std::string& host, const std::string& path, const engine::HttpHeaders& headers) {
    // The decorator keeps its own copy of the headers. With set, the last of several equal names
    // wins.
    _protocol->stream.set_option(websocket::stream_base::decorator([headers](websocket::request_type& request) {
        for (const auto& [name, value] : headers) request.set(name, value);
    }));
    _protocol->stream.async_handshake(_protocol->answer, host, path,
                                      [protocol = _protocol.get()](error_code error) { protocol->Open(error); });
    // Puts the request into Outgoing. No message can come before the answer is fed, so the
    // receiver may be empty.
    _protocol->Run({});
}

void WebSocketCodec::Accept(const engine::HttpHeaders& request) {
    constexpr int HTTP_1_1 = 11;
    // The library checks a whole request, so one is rebuilt around the headers; insert keeps
    // repeated names.
    websocket::request_type upgrade(beast::http::verb::get, "/", HTTP_1_1);
    for (const auto& [name, value] : request) upgrade.insert(name, value);
    error_code error;
    _protocol->stream.accept(upgrade, error);
    _protocol->Open(error);
    _protocol->Run({});
}

bool WebSocketCodec::IsOpen() const { return _protocol->isOpen; }

void WebSocketCodec::Feed(std::string_view bytes, const Receiver& receiver) {
    // Only a view: the bytes must last until Run returns.
    _protocol->buffers.incoming = bytes;
    _protocol->Run(receiver);
}

// Drops the message silently while the connection is not open. Otherwise its frame is in Outgoing
// when the call returns.
void WebSocketCodec::Send(ByteView message) {
    error_code ignored;  // the stream has ended, which the next read reports
    if (IsOpen()) _protocol->stream.write(asio::buffer(message.data(), message.size()), ignored);
}

void WebSocketCodec::Ping(std::string_view text) {
    error_code ignored;
    if (IsOpen()) _protocol->stream.ping(websocket::ping_data(text.data(), text.size()), ignored);
}

const std::string& WebSocketCodec::LastPong() const { return _protocol->lastPong; }

void WebSocketCodec::SayGoodbye() {
    // Clearing the flag makes a second call do nothing and stops Send and Ping. Run is not called
    // here, so steps left over from closing wait for the next Feed.
    if (std::exchange(_protocol->isOpen, false))
        _protocol->stream.async_close(websocket::close_code::normal, [](error_code) {});
}

std::string& WebSocketCodec::Outgoing() { return _protocol->buffers.outgoing; }

}  // namespace realtime
