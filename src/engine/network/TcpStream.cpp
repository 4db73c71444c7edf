#include "engine/network/TcpStream.h"

#include <fcntl.h>
#include <netdb.h>
#include <netinet/tcp.h>
#include <openssl/err.h>
#include <openssl/ssl.h>
#include <poll.h>
#include <unistd.h>

#include <utility>

#include "engine/network/SocketAddress.h"

namespace engine {

namespace {

constexpr const char* CLOSED = "the other side closed the connection";

[[noreturn]] void ThrowSystemError(int code) { throw ConnectionEnded(std::generic_category().message(code)); }

std::size_t Outcome(ssize_t result) {
    if (result < 0 && errno != EAGAIN && errno != EINTR) ThrowSystemError(errno);
    return std::size_t(std::max<ssize_t>(result, 0));
}

std::string EndOf(int socket, decltype(&getsockname) ask) {
    sockaddr_storage storage{};
    socklen_t size = sizeof storage;
    auto* const address = reinterpret_cast<sockaddr*>(&storage);
    std::array<char, NI_MAXHOST> host{};
    std::array<char, NI_MAXSERV> port{};
    if (ask(socket, address, &size) == 0)
        getnameinfo(address, size, host.data(), host.size(), port.data(), port.size(), NI_NUMERICHOST | NI_NUMERICSERV);
    return HostInUrl(host.data()) + ":" + port.data();
}

}  // namespace

TcpStream::TcpStream(int socket) : _socket(socket) {
    if (socket < 0) ThrowSystemError(errno);
    const int yes = 1;
    setsockopt(socket, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
    fcntl(socket, F_SETFL, O_NONBLOCK);
    fcntl(socket, F_SETFD, FD_CLOEXEC);
}

TcpStream TcpStream::Connect(const std::string& address, int port) {
    const addrinfo wanted{.ai_flags = AI_NUMERICHOST | AI_NUMERICSERV, .ai_socktype = SOCK_STREAM};
    addrinfo* found = nullptr;
    if (const int error = getaddrinfo(address.c_str(), std::to_string(port).c_str(), &wanted, &found))
        throw ConnectionEnded(gai_strerror(error));
    const std::unique_ptr<addrinfo, decltype(&freeaddrinfo)> owner(found, freeaddrinfo);

    TcpStream stream(socket(found->ai_family, SOCK_STREAM, 0));
    if (connect(stream._socket, found->ai_addr, found->ai_addrlen) != 0 && errno != EINPROGRESS)
        ThrowSystemError(errno);
    return stream;
}

TcpStream::TcpStream(TcpStream&& other) noexcept
    : _socket(std::exchange(other._socket, -1)), _tls(std::move(other._tls)) {}

TcpStream& TcpStream::operator=(TcpStream other) noexcept {
    std::swap(_socket, other._socket);
    std::swap(_tls, other._tls);
    return *this;
}

TcpStream::~TcpStream() {
    if (IsOpen()) close(_socket);
}

void TcpStream::AttachTls(const TlsContext& context) {
    _tls.reset(SSL_new(context.Get()), SSL_free);
    if (!_tls || SSL_set_fd(_tls.get(), _socket) != 1) throw ConnectionEnded("TLS could not be set up");
}

void TcpStream::AcceptTls(const TlsContext& context) {
    AttachTls(context);
    SSL_set_accept_state(_tls.get());
}

void TcpStream::BeginTls(const TlsContext& context, const std::string& host) {
    AttachTls(context);
    SSL_set_connect_state(_tls.get());
    if (!IsNumericHost(host)) SSL_set_tlsext_host_name(_tls.get(), host.c_str());
    if (host.empty() || SSL_set1_host(_tls.get(), host.c_str()) != 1) throw ConnectionEnded("the host has no name");
}

std::size_t TcpStream::Read(std::span<char> buffer) {
    if (_tls) {
        ERR_clear_error();
        return TlsOutcome(SSL_read(_tls.get(), buffer.data(), int(buffer.size())));
    }
    const ssize_t size = recv(_socket, buffer.data(), buffer.size(), 0);
    if (size == 0) throw ConnectionEnded(CLOSED);
    return Outcome(size);
}

std::size_t TcpStream::Write(std::string_view bytes) {
    if (!_tls) return Outcome(send(_socket, bytes.data(), bytes.size(), MSG_NOSIGNAL));
    ERR_clear_error();
    return TlsOutcome(SSL_write(_tls.get(), bytes.data(), int(bytes.size())));
}

std::size_t TcpStream::TlsOutcome(int result) const {
    if (result > 0) return std::size_t(result);
    const int error = SSL_get_error(_tls.get(), result);
    if (error == SSL_ERROR_WANT_READ || error == SSL_ERROR_WANT_WRITE) return 0;
    if (const long verdict = SSL_get_verify_result(_tls.get()); verdict != X509_V_OK)
        throw ConnectionEnded(std::string("the certificate is not trusted: ") + X509_verify_cert_error_string(verdict));
    const char* const reason = ERR_reason_error_string(ERR_get_error());
    throw ConnectionEnded(reason ? reason : CLOSED);
}

bool TcpStream::IsConnected() const {
    pollfd writable{.fd = _socket, .events = POLLOUT};
    if (poll(&writable, 1, 0) <= 0) return false;
    int error = 0;
    socklen_t size = sizeof error;
    getsockopt(_socket, SOL_SOCKET, SO_ERROR, &error, &size);
    if (error != 0) ThrowSystemError(error);
    return true;
}

std::string TcpStream::OwnEnd() const { return EndOf(_socket, getsockname); }

std::string TcpStream::OtherEnd() const { return EndOf(_socket, getpeername); }

std::string TcpStream::OtherAddress() const {
    const std::string end = OtherEnd();
    return end.substr(0, end.rfind(':'));
}

}  // namespace engine
