#include "platform/networks/StandInLogin.h"

#include "engine/crypto/SuccessorId.h"
#include "engine/text/Strings.h"
#include "platform/Host.h"
#include "platform/networks/NetworkAccess.h"

namespace platform {

using namespace engine;
using Refusal = StandInDialog::Refusal;

namespace {

constexpr int BAD_NAME = 101, NAME_TAKEN = 102;  // the double's error codes

constexpr std::string_view DEVICE_KEY = "standInDeviceKey";

/// At home it is the one that older versions sent to all hosts.
std::string KeyOf(const std::string& network) {
    const std::string preference = "standInLogin." + network;
    return Host::Current().isAtHome ? preference : Host::Current().KeyOf(preference);
}

/// What proves to a host's double that a name is this device's. It is saved first, so that no name is ever lost with
/// it. Older versions had one for all hosts, which each that knows it finds by its successor.
std::string DeviceKey() {
    const Host host = Host::Current();
    const std::string key = host.KeyOf(DEVICE_KEY);
    Preferences& preferences = Preferences::Current();
    if (preferences.GetString(key).empty()) {
        const std::string shared = preferences.GetString(DEVICE_KEY);
        preferences.SetString(
            key, shared.empty() || host.key.empty() ? RandomSecretHex(24) : SuccessorId::Make(shared, host.key));
        preferences.Save();
    }
    return preferences.GetString(key);
}

std::optional<StandInLogin> Read(const Json& record) {
    const std::int64_t userId = record["userId"].IntegerOr(0);
    const std::int64_t issued =
        std::clamp<std::int64_t>(record["issued"].IntegerOr(0), 0, Date::max().time_since_epoch().count() / 2);
    const std::string token = record["token"].StringOr("");
    if (userId <= 0 || !std::in_range<int>(userId) || token.empty()) return {};
    return StandInLogin{record["name"].StringOr(""), int(userId), token, Date(Date::duration(issued))};
}

}  // namespace

std::optional<StandInLogin> StandInLogin::Kept(const std::string& network) {
    const std::string text = Preferences::Current().GetString(KeyOf(network));
    return text.empty() ? std::nullopt : Read(Json::TryParse(text).value_or(Json()));
}

void StandInLogin::TakeSharedKey() {
    Preferences& preferences = Preferences::Current();
    if (preferences.HasKey(DEVICE_KEY))
        preferences.SetString(Host::Current().KeyOf(DEVICE_KEY), preferences.GetString(DEVICE_KEY));
}

void StandInLogin::Forget(const std::string& network) {
    Preferences::Current().DeleteKey(KeyOf(network));
    Preferences::Current().Save();
}

Task<bool> StandInLogin::Ask(std::string network) {
    return StandInDialog::Ask({ToUpperAscii(network), StandInDialog::Question::lblStandInLogin},
                              [network](std::string name) { return SignIn(network, std::move(name)); });
}

Task<std::optional<Refusal>> StandInLogin::SignIn(std::string network, std::string name, PartOfWait) {
    const WebForm form{{"network", network}, {"name", name}, {"device", DeviceKey()}};
    HttpRequest request = HttpRequest::Post(NetworkAddress("signIn", "signIn"), form);
    // A server for friends takes nobody else.
    request.headers.Set("X-SIGNATURE", Sha512Hex(Settings::Current()["requests"]["salt"].StringOr("") + request.body));
    const HttpResponse response = co_await AskNetwork(std::move(request));
    Json answer = Json::TryParse(response.body).value_or(Json());
    const std::int64_t error = answer["error"]["error_code"].IntegerOr(0);
    if (error == StandInDialog::TOO_MUCH) co_return Refusal::lblStandInTooMuch;
    if (error == BAD_NAME) co_return Refusal::lblStandInBadName;
    if (error == NAME_TAKEN) co_return Refusal::lblStandInNameTaken;
    if (!response.IsSuccess() || !Read(answer)) co_return Refusal::lblStandInNoAnswer;

    answer.Set("name", name);
    answer.Set("issued", Now().time_since_epoch().count());
    Preferences::Current().SetString(KeyOf(network), answer.ToText());
    Preferences::Current().Save();
    co_return std::nullopt;
}

}  // namespace platform
