#include "backend/HostSettings.h"

#include <map>

#include "engine/crypto/Base64.h"
#include "engine/crypto/Digest.h"
#include "engine/crypto/Ecdsa.h"

namespace backend {

using engine::Json;

namespace {

constexpr std::string_view SIGNATURE = "signature";

/// A section, or one member of it.
struct Setting {
    std::string_view section, member = {};
};
/// A new setting is not harmless until it is listed here. What servers send and sign must never be listed later:
/// clients of another version would find the signature wrong.
constexpr Setting HARMLESS[] = {{"ads"},
                                {"analytics"},
                                {"androidBundleIds"},
                                {"attribution"},
                                {"browser"},
                                {"build"},
                                {"crashReports"},
                                {"device"},
                                {"logChannels"},
                                {"package"},
                                {"preferences"},
                                {"realtime", "logLevel"},
                                {"requests", "isForcedUseEngineWebRequests"},
                                {"requests", "retryCount"},
                                {"requests", "timeout"},
                                {"server"},
                                {"store"}};

Json Sorted(const Json& value) {
    if (!value.IsObject()) return value;
    std::map<std::string, Json> members;
    for (const auto& [key, member] : value.Members())
        if (Json sorted = Sorted(member); !sorted.IsObject() || sorted.Size() > 0)
            members.emplace(key, std::move(sorted));
    Json object = Json::Object();
    for (auto& [key, member] : members) object.Set(key, std::move(member));
    return object;
}

}  // namespace

SettingsParts PartsOf(const Json& settings) {
    SettingsParts parts{Json::Object(), settings};
    parts.way.Remove(SIGNATURE);
    for (const auto& [section, member] : HARMLESS) {
        const Json* const found = member.empty() ? settings.Find(section) : settings[section].Find(member);
        if (!found) continue;
        (member.empty() ? parts.way : parts.way.Edit(section)).Remove(member.empty() ? section : member);
        const Json value = member.empty() ? *found : Json::Object({{std::string(member), *found}});
        parts.harmless.Merge(Json::Object({{std::string(section), value}}));
    }
    parts.way = Sorted(parts.way);
    return parts;
}

/// The same key also signs lists of servers, which never begin like this.
static std::string SignedTextOf(const Json& way) { return "settings " + way.ToText(); }

std::string TextToSign(const Json& settings) { return SignedTextOf(PartsOf(settings).way); }

Json HostOf(const Json& settings) {
    const Json way = PartsOf(settings).way;
    if (way.Size() == 0) return Json::Object();
    const std::string text = SignedTextOf(way);
    const Json& key = settings["serversList"]["publicKey"];
    const engine::JsonWebKey signer{key["crv"].StringOr(""), key["x"].StringOr(""), key["y"].StringOr("")};
    const auto signature = engine::DecodeBase64(settings[SIGNATURE].StringOr(""));
    const bool isSigned = signature && engine::VerifyEcdsa(signer, text, *signature);
    return Json::Object(
        {{"name", isSigned ? signer.x : engine::Sha256Hex(text)}, {"isChanged", settings.Has(SIGNATURE) && !isSigned}});
}

}  // namespace backend
