#include "engine/crypto/Certificate.h"

#include <openssl/pem.h>
#include <openssl/x509v3.h>

#include "engine/crypto/Digest.h"
#include "engine/crypto/Handle.h"
#include "engine/network/SocketAddress.h"

namespace engine {

namespace {

/// Fixed, so that a host whose clock is wrong for a while makes no certificate that his friends' machines refuse.
constexpr const char *VALID_FROM = "20200101000000Z", *VALID_TO = "21200101000000Z";

bool AddExtension(X509* certificate, int kind, const std::string& value) {
    const Handle<X509_EXTENSION, X509_EXTENSION_free> extension(
        X509V3_EXT_conf_nid(nullptr, nullptr, kind, value.c_str()));
    return extension && X509_add_ext(certificate, extension.get(), -1) == 1;
}

/// The name is random, since a client finds a trusted certificate by it and may trust several.
void SetNames(X509* certificate) {
    const std::string text = "Game server " + RandomSecretHex(8);
    X509_NAME* const name = X509_get_subject_name(certificate);
    X509_NAME_add_entry_by_txt(name, "O", MBSTRING_ASC, reinterpret_cast<const unsigned char*>(text.c_str()), -1, -1,
                               0);
    X509_set_issuer_name(certificate, name);
}

}  // namespace

std::string MakeCertificate(const SigningKey& key, const std::string& host) {
    if (!IsHostName(host)) throw std::invalid_argument("that is no host name or address");
    const std::string keyText = key.Pem();
    const Handle<EVP_PKEY, EVP_PKEY_free> privateKey(
        PEM_read_bio_PrivateKey(ReadingFrom(keyText).get(), nullptr, nullptr, nullptr));

    const Handle<X509, X509_free> owner(X509_new());
    X509* const certificate = owner.get();
    X509_set_version(certificate, X509_VERSION_3);
    ASN1_INTEGER_set(X509_get_serialNumber(certificate), 1);
    ASN1_TIME_set_string_X509(X509_getm_notBefore(certificate), VALID_FROM);
    ASN1_TIME_set_string_X509(X509_getm_notAfter(certificate), VALID_TO);
    SetNames(certificate);

    const MemoryStream output(BIO_new(BIO_s_mem()));
    if (X509_set_pubkey(certificate, privateKey.get()) != 1 ||
        !AddExtension(certificate, NID_subject_alt_name, (IsNumericHost(host) ? "IP:" : "DNS:") + host) ||
        !AddExtension(certificate, NID_basic_constraints, "critical,CA:FALSE") ||
        X509_sign(certificate, privateKey.get(), EVP_sha256()) == 0 ||
        PEM_write_bio_X509(output.get(), certificate) != 1)
        throw std::runtime_error("The certificate could not be made");
    std::string pem(BIO_ctrl_pending(output.get()), '\0');
    BIO_read(output.get(), pem.data(), int(pem.size()));
    return pem;
}

}  // namespace engine
