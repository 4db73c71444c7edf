#include "engine/crypto/Base64.h"
#include "engine/crypto/Digest.h"
#include "engine/crypto/Ecdsa.h"
#include "support/Fuzz.h"

using namespace engine;

TEST(Digest, MatchesThePublishedExamples) {
    EXPECT_EQ(Sha256Hex("abc"), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
    EXPECT_EQ(Sha512Hex("abc"),
              "ddaf35a193617abacc417349ae20413112e6fa4e89a97ea20a9eeee64b55d39a"
              "2192992a274fc1a836ba3c23a3feebbd454d4423643ce80e2a9ac94fa54ca49f");
}

TEST(Base64, BearsMissingPaddingAndRefusesTheRest) {
    for (const char* text : {"YQ==", "YQ=", "YQ"}) EXPECT_EQ(DecodeBase64(text), "a") << text;
    for (const char* text : {"Y", "YWJjZ", "Y=Q=", "YQ===", "Y Q=", "-_-_"}) EXPECT_FALSE(DecodeBase64(text)) << text;
    EXPECT_EQ(DecodeBase64Url("-_-_"), "\xFB\xFF\xBF");
}

TEST(Ecdsa, AcceptsOnlyTheKeysSignatureOverThisMessage) {
    const SigningKey key = SigningKey::Generate();
    const JsonWebKey publicKey = key.PublicKey();
    const std::string signature = SigningKey::FromPem(key.Pem()).Sign("list");
    EXPECT_TRUE(VerifyEcdsa(publicKey, "list", signature));

    EXPECT_FALSE(VerifyEcdsa(publicKey, "lisT", signature));
    EXPECT_FALSE(VerifyEcdsa(publicKey, "list", signature.substr(1)));
    EXPECT_FALSE(VerifyEcdsa(SigningKey::Generate().PublicKey(), "list", signature));
    EXPECT_FALSE(VerifyEcdsa({"P-255", publicKey.x, publicKey.y}, "list", signature));
    EXPECT_FALSE(VerifyEcdsa({"P-256", publicKey.x, publicKey.x}, "list", signature));
}

FUZZ(Base64, Decode, "YWJj-_==") {
    EXPECT_EQ(DecodeBase64Url(EncodeBase64Url(input)), input);
    DecodeBase64Url(input);
}
