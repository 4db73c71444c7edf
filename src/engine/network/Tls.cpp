#include "engine/network/Tls.h"

#include <openssl/err.h>
#include <openssl/ssl.h>

#include <csignal>

#include "engine/crypto/Handle.h"
#include "engine/storage/Settings.h"

namespace engine {

namespace {

using Certificate = Handle<X509, X509_free>;

Certificate NextCertificate(const MemoryStream& stream) {
    return Certificate(PEM_read_bio_X509(stream.get(), nullptr, nullptr, nullptr));
}

bool Trust(SSL_CTX* context, const std::string& trusted) {
    if (trusted.empty()) return SSL_CTX_set_default_verify_paths(context) == 1;
    const MemoryStream stream = ReadingFrom(trusted);
    int count = 0;
    while (const Certificate certificate = NextCertificate(stream))
        count += X509_STORE_add_cert(SSL_CTX_get_cert_store(context), certificate.get());
    return count > 0;
}

}  // namespace

std::string TrustedCertificates() {
    return Settings::IsThere() ? Settings::Current()["http"]["trustedCertificates"].StringOr("") : "";
}

TlsContext::TlsContext() : _context(SSL_CTX_new(TLS_method()), SSL_CTX_free) {
    std::signal(SIGPIPE, SIG_IGN);  // the library writes to sockets without MSG_NOSIGNAL
    SSL_CTX_set_min_proto_version(Get(), TLS1_2_VERSION);
    SSL_CTX_set_options(Get(), SSL_OP_NO_RENEGOTIATION | SSL_OP_IGNORE_UNEXPECTED_EOF);
    SSL_CTX_set_mode(Get(),
                     SSL_MODE_ENABLE_PARTIAL_WRITE | SSL_MODE_ACCEPT_MOVING_WRITE_BUFFER | SSL_MODE_RELEASE_BUFFERS);
}

TlsContext TlsContext::ForServer(const std::string& certificate, const std::string& privateKey) {
    TlsContext context;
    const Handle<EVP_PKEY, EVP_PKEY_free> key(
        PEM_read_bio_PrivateKey(ReadingFrom(privateKey).get(), nullptr, nullptr, nullptr));
    if (SSL_CTX_use_certificate(context.Get(), NextCertificate(ReadingFrom(certificate)).get()) != 1 ||
        SSL_CTX_use_PrivateKey(context.Get(), key.get()) != 1)
        throw std::runtime_error("The server's certificate or its key cannot be used");
    return context;
}

TlsContext TlsContext::ForClient(const std::string& trustedCertificates) {
    TlsContext context;
    SSL_CTX_set_verify(context.Get(), SSL_VERIFY_PEER, nullptr);
    const bool isRead = Trust(context.Get(), trustedCertificates);
    ERR_clear_error();
    if (!isRead) throw std::runtime_error("The trusted certificates cannot be read");
    return context;
}

}  // namespace engine
