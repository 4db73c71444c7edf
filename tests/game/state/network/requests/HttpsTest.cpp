/*
 * Proves that the game's HTTPS requests get through only if the certificate is trusted and names
 * the address that was called. Two fronts with self-signed certificates pass requests on to the
 * game's plain server, one named rightly and one wrongly. The test asks before and after trusting
 * each certificate through the settings, and the request count of the plain server shows whether
 * anything came through.
 */
#include <httplib.h>
#include <openssl/x509v3.h>

#include "engine/network/Http.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "support/Game.h"

using namespace engine;
using namespace Novaru::Core::Network::ServerSystem;

namespace {

/// HTTPS in front of a plain server, with a certificate that is made on the spot for one name.
class SecureFront {
public:
    SecureFront(const std::string& target, const std::string& name) {
        // The server below takes the certificate and key as they are, so they must be complete by
        // now.
        Certify(name);
        _server.emplace(_certificate.get(), _key.get());
        _server->Post(".*", [target](const httplib::Request& request, httplib::Response& response) {
            // The signature header is handed on in both directions. Without it the game's checks
            // would fail for a reason that has nothing to do with certificates.
            const auto answer = httplib::Client(target).Post(
                request.path, {{"X-SIGNATURE", request.get_header_value("X-SIGNATURE")}}, request.body, "text/plain");
            response.set_header("X-SIGNATURE", answer->get_header_value("X-SIGNATURE"));
            response.set_content(answer->body, "application/json");
        });
        // One request per connection, so that each new request has to shake hands and judge the
        // certificate again.
        _server->set_keep_alive_max_count(1);
        // Binds to a free port before the thread starts, so the address is known as soon as the
        // constructor ends.
        address = fmt::format("https://127.0.0.1:{}", _server->bind_to_any_port("127.0.0.1"));
        _thread = std::jthread([this] { _server->listen_after_bind(); });
        while (!_server->is_running()) std::this_thread::yield();
    }
    // Makes the listening call return. The thread, declared last, is then joined before the server
    // it uses is destroyed.
    ~SecureFront() { _server->stop(); }

    void WriteCertificate(const Path& file) const {
        const std::unique_ptr<BIO, decltype(&BIO_free)> stream(BIO_new_file(file.c_str(), "w"), BIO_free);
        PEM_write_bio_X509(stream.get(), _certificate.get());
    }

    std::string address;

private:
    void Certify(const std::string& name) {
        X509* const certificate = _certificate.get();
        X509_set_version(certificate, X509_VERSION_3);
        // Valid from a minute ago for an hour from now, so a slight difference in clocks does no
        // harm.
        X509_gmtime_adj(X509_getm_notBefore(certificate), -60);
        X509_gmtime_adj(X509_getm_notAfter(certificate), 3600);
        X509_set_pubkey(certificate, _key.get());
        // Points into the certificate, so the entry added next changes it directly and nothing is
        // to be freed.
        X509_NAME* const subject = X509_get_subject_name(certificate);
        X509_NAME_add_entry_by_txt(subject, "O", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("Test"), -1, -1,
                                   0);
        // Issuer and subject are the same: the certificate vouches for itself and can be trusted
        // only by being listed.
        X509_set_issuer_name(certificate, subject);
        const std::unique_ptr<X509_EXTENSION, decltype(&X509_EXTENSION_free)> names(
            X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, name.c_str()), X509_EXTENSION_free);
        // Adds a copy, so the extension made above is still freed by its own pointer.
        X509_add_ext(certificate, names.get(), -1);
        // Comes last because the signature covers everything set before it.
        X509_sign(certificate, _key.get(), EVP_sha256());
    }

    std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> _key{EVP_PKEY_Q_keygen(nullptr, nullptr, "EC", "P-256"),
                                                             EVP_PKEY_free};
    std::unique_ptr<X509, decltype(&X509_free)> _certificate{X509_new(), X509_free};
    std::optional<httplib::SSLServer> _server;
    std::jthread _thread;
};

TEST(Https, ReachesOnlyAServerWhoseCertificateIsTrustedAndBearsItsName) {
    Game game;
    game.Until("options");
    const auto trust = [&](const SecureFront& front, const char* fileName) {
        const Path file = game.DataFolder() / fileName;
        front.WriteCertificate(file);
        game.settings.LayOver(
            Json::Object({{"http", Json::Object({{"trustedCertificates", ReadFile(file).value()}})}}));
    };
    // A single try, so that a refused connection fails at once.
    const auto ask = [&](const SecureFront& front) {
        return game.Await(
            game.Get<INetworkProcessor>().EnqueueRequestBase(NetworkRequest("", 1, 30, front.address + "/player/log")));
    };

    const SecureFront proper(game.server.Address(), "IP:127.0.0.1");
    const SecureFront misnamed(game.server.Address(), "DNS:another.invalid");
    // The name is right here, but the certificate is not trusted yet.
    EXPECT_THROW(ask(proper), HttpRequestError);
    trust(misnamed, "misnamed.pem");
    // Now trusted, but made out to another name.
    EXPECT_THROW(ask(misnamed), HttpRequestError);
    // Both failures came before any request was passed on.
    EXPECT_EQ(game.server.Count("/player/log"), 0);

    trust(proper, "proper.pem");
    // The same front that was refused at first, so newly trusted certificates take effect without
    // a restart.
    EXPECT_EQ(ask(proper).Status(), 1);
}

}  // namespace
