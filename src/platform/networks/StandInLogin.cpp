#include "platform/networks/StandInLogin.h"

#include "engine/crypto/Digest.h"
#include "engine/text/Strings.h"
#include "platform/Host.h"
#include "platform/networks/NetworkAccess.h"

namespace platform {

using namespace engine;
using Refusal = StandInDialog::Refusal;

namespace {

constexpr int BAD_NAME = 101, NAME_TAKEN = 102;  // the double's error codes

std::string KeyOf(const std::string& network) { return Host::Current().KeyOf("standInLogin." + network); }

/// What proves to the double that a name is this device's. It is saved first, so that no name is ever lost with it.
std::string DeviceKey() {
    const std::string key = Host::Current().KeyOf("standInDeviceKey");
    Preferences& preferences = Preferences::Current();
    if (preferences.GetString(key).empty()) {
        preferences.SetString(key, RandomSecretHex(24));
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
