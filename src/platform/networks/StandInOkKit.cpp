#include "platform/networks/StandInOkKit.h"

#include "engine/crypto/Digest.h"
#include "engine/interface/look/Image.h"
#include "engine/interface/look/Pixels.h"
#include "platform/networks/NetworkAccess.h"
#include "platform/networks/StandInLogin.h"

namespace platform {

using namespace engine;

namespace {

constexpr const char* OK_NETWORK = "ok";
constexpr std::chrono::minutes ACCESS_TOKEN_LIFE{30};
constexpr std::chrono::days REFRESH_TOKEN_LIFE{30};

StandInLogin CurrentLogin() { return StandInLogin::Kept(OK_NETWORK).value_or(StandInLogin()); }

std::string MethodsAddress() { return NetworkAddress("okMethods", "ok/method/"); }

std::string AddressOf(const std::string& method, WebForm parameters = {}) {
    parameters.AddField("access_token", CurrentLogin().token);
    return MethodsAddress() + method + "?" + parameters.Encoded();
}

Task<std::optional<StandInDialog::Refusal>> Submit(HttpRequest request, PartOfWait = {}) {
    const HttpResponse response = co_await AskNetwork(std::move(request));
    const auto answer = Json::TryParse(response.body);
    if (response.IsSuccess() && answer && !answer->Has("error")) co_return std::nullopt;
    const bool isTooMuch = answer && (*answer)["error"]["error_code"] == StandInDialog::TOO_MUCH;
    co_return isTooMuch ? StandInDialog::Refusal::lblStandInTooMuch : StandInDialog::Refusal::lblStandInNoAnswer;
}

HttpRequest PostOf(const std::string& text, const ui::ImagePointer& picture) {
    std::vector<MultipartSection> sections{{"text", text, "", ""}};
    if (picture && picture->IsPicture())
        sections.push_back({"photo", ui::EncodeJpeg({picture->width, picture->pixels}), "file.jpg", "image/jpeg"});
    return HttpRequest::PostMultipart(AddressOf("standIn.post"), sections);
}

}  // namespace

// ---- the login

Task<bool> StandInOkKit::Init() { co_return _isInitialized = !MethodsAddress().empty(); }

Task<bool> StandInOkKit::Authorize() { return StandInLogin::Ask(OK_NETWORK); }

Task<bool> StandInOkKit::RefreshAccessToken() {
    const int logouts = _logouts;
    const auto refusal = co_await StandInLogin::SignIn(OK_NETWORK, CurrentLogin().name);
    if (logouts != _logouts) StandInLogin::Forget(OK_NETWORK);  // a late answer must not undo a logout
    co_return !refusal && IsLoggedIn();
}

void StandInOkKit::Logout() {
    ++_logouts;
    StandInLogin::Forget(OK_NETWORK);
}

bool StandInOkKit::IsLoggedIn() const { return _isInitialized && StandInLogin::Kept(OK_NETWORK); }

Date StandInOkKit::AccessTokenExpiresAt() const { return CurrentLogin().issued + ACCESS_TOKEN_LIFE; }

bool StandInOkKit::IsRefreshTokenValid() const { return Now() < CurrentLogin().issued + REFRESH_TOKEN_LIFE; }

// ---- the network

std::string StandInOkKit::AppId() const {
    return LoadNetworkSettings("OkSettings").value_or(Json())["appId"].StringOr("0");
}

/// The double's page knows the user by his token's digest, in place of a login in the browser: the address is no
/// secret.
std::string StandInOkKit::GroupPageAddress(const std::string& groupId) const {
    std::string page = NetworkAddress("okSite", "ok") + "/group/" + groupId;
    if (Settings::Current()["networks"].Has("okSite")) return page;
    return page + "?" + WebForm{{"member", Sha256Hex(CurrentLogin().token)}}.Encoded();
}

Task<HttpResponse> StandInOkKit::Api(std::string method, WebForm parameters) {
    return AskNetwork(HttpRequest::Get(AddressOf(method, std::move(parameters))));
}

Task<std::optional<OkUser>> StandInOkKit::GetCurrentUser() {
    const HttpResponse response = co_await Api("standIn.user", {});
    const Json user = Json::TryParse(response.body).value_or(Json());
    if (!response.IsSuccess() || user["uid"].StringOr("").empty()) co_return std::nullopt;
    co_return OkUser{user["uid"].AsString(), user["first_name"].StringOr(""), user["last_name"].StringOr(""),
                     user["picture"].StringOr("")};
}

// ---- the dialogs

Task<bool> StandInOkKit::OpenInviteDialog(std::string defaultMessage) {
    return StandInDialog::Ask(
        {"OK", StandInDialog::Question::lblStandInInvite, defaultMessage}, [defaultMessage](const std::string&) {
            return Submit(HttpRequest::Post(AddressOf("standIn.invite"), {{"text", defaultMessage}}));
        });
}

Task<bool> StandInOkKit::OpenPublishDialog(std::vector<OkAttachment> attachments) {
    StandInDialog::Content content{"OK", StandInDialog::Question::lblStandInPost};
    std::string links;
    for (const OkAttachment& attachment : attachments) {
        if (const auto* text = std::get_if<std::string>(&attachment)) content.message += *text;
        if (const auto* picture = std::get_if<ui::ImagePointer>(&attachment)) content.picture = *picture;
        if (const auto* card = std::get_if<OkAppCard>(&attachment))
            links += fmt::format("\n{}\n{}\n{}", card->imageTitle, card->imageAddress, card->actionText);
    }
    return StandInDialog::Ask(content, [content, links](const std::string&) {
        return Submit(PostOf(content.message + links, content.picture));
    });
}

}  // namespace platform
