#pragma once
#include <memory>
#include <string>

struct ssl_ctx_st;

namespace engine {

/// The settings' "http.trustedCertificates": the text of certificates, or empty for the system's.
std::string TrustedCertificates();

/// The certificates of one end of TLS connections: its own, or those that it trusts. Copies share them, also between
/// threads.
class TlsContext {
public:
    /// Both in PEM. Throws if they cannot be read or do not belong together.
    static TlsContext ForServer(const std::string& certificate, const std::string& privateKey);
    /// Throws if the certificates cannot be read.
    static TlsContext ForClient(const std::string& trustedCertificates);

    ssl_ctx_st* Get() const { return _context.get(); }

private:
    TlsContext();
    std::shared_ptr<ssl_ctx_st> _context;
};

}  // namespace engine
