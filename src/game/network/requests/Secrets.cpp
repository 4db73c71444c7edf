/*
 * Makes copies of forms, URLs and JSON bodies that can be logged, with the secret values replaced
 * by one mask. IsSecret decides by the field's name alone and serves all three; a URL's query goes
 * through the form's path.
 */
#include "game/network/requests/Secrets.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

#include "engine/data/Json.h"
#include "engine/text/Strings.h"

namespace Novaru::Core::Network {

using namespace engine;

namespace {

// The same for each value, so it does not betray the length.
constexpr const char* MASK = "___";

// The parts match anywhere and in any case, so "AccessToken" is masked. "device" must be the whole
// name: "deviceModel" stays readable.
bool IsSecret(std::string_view name) {
    constexpr std::array PARTS{"token", "password", "secret", "session", "key", "otp", "sig"};
    const std::string lowerName = ToLowerAscii(name);
    return lowerName == "device" ||
           std::ranges::any_of(PARTS, [&](const char* part) { return lowerName.contains(part); });
}

// Works in place on the tree it is given. A secret name masks its whole value, even an object or a
// list; other values are searched further down.
void MaskSecrets(const Json& value) {
    for (const Json& item : value.Items()) MaskSecrets(item);
    if (!value.IsObject()) return;
    for (auto& [name, member] : value.AsObject()) {
        if (IsSecret(name)) member = MASK;
        else MaskSecrets(member);
    }
}

}  // namespace

WebForm WithoutSecrets(const WebForm& form) {
    WebForm masked;
    for (const auto& [name, value] : form.Fields()) masked.AddField(name, IsSecret(name) ? MASK : value);
    return masked;
}

std::string UrlWithoutSecrets(std::string_view url) {
    const std::size_t query = url.find('?');
    std::string masked(url.substr(0, query));
    const std::size_t host = masked.contains("://") ? masked.find("://") + 3 : 0;
    // Looks for the last @ before the path, so a password that itself holds an @ is covered whole,
    // and an @ in the path is left alone. For example, user:pw@host/a?token=5&x=1 becomes
    // ___@host/a?token=___&x=1.
    if (const std::size_t at = masked.rfind('@', masked.find('/', host)); at != masked.npos && at >= host)
        masked.replace(host, at - host, MASK);
    if (query != url.npos) masked += '?' + WithoutSecrets(WebForm::Decode(url.substr(query + 1))).Encoded();
    return masked;
}

std::string BodyWithoutSecrets(std::string_view body) {
    const auto tree = Json::TryParse(body);
    if (!tree) return fmt::format("({} bytes)", body.size());
    MaskSecrets(*tree);
    return tree->ToText();
}

}  // namespace Novaru::Core::Network
