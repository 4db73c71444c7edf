/*
 * Drives one network's login button from the click to the result. A click sets
 * _loginRequestSended, shows the waiting indicator and starts the service's login; the success and
 * failure handlers undo both. A return of the application's focus during a request starts a
 * delayed check, for networks that report nothing. Initialize() must run before any of this, since
 * it sets the service and subscribes the handlers.
 */
#include "game/features/hangar/socials/SettingsLoginItemView.h"

#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "game/common/identity/ISocialService.h"
#include "game/common/logging/Log.h"
#include "game/features/loading/NovaruSplashScreen.h"

using engine::On;
using Novaru::Social::SocialPlatform;

COMPONENT(SettingsLoginItemView, _loginGroup, _loginButton, _socialNetworkName, _socialNetworkIcons, LoginButtonClick);

namespace {

constexpr double RETURN_SECONDS = 1;

// Two platforms have fixed short names; for the others the enum name is appended to "btnLogin".
std::string ButtonName(SocialPlatform platform) {
    if (platform == SocialPlatform::Vkontakte) return "btnLoginVk";
    if (platform == SocialPlatform::Odnoklassniki) return "btnLoginOk";
    return fmt::format("btnLogin{}", engine::NameOf(platform));
}

}  // namespace

void SettingsLoginItemView::Initialize(ISocialService& service) {
    _socialService = &service;
    _loginRequestSended = false;
    const SocialNetworkInfo network = service.SocialNetworkInfo().value_or(SocialNetworkInfo());
    _loginButton->SetName(ButtonName(network.Platform));
    for (const auto& label : _socialNetworkName)
        if (label) label->SetText(network.Name);
    // Without a picture name the icons keep the image they already have.
    if (!network.PictureName.empty())
        for (const auto& icon : _socialNetworkIcons) icon->SetImage(network.PictureName);

    service.LoginSucceed.Add(On<&SettingsLoginItemView::LoginSucceeded>(this));
    service.LoginFail.Add(On<&SettingsLoginItemView::LoginFailed>(this));
    engine::Runtime::Current().onFocus.Add(On<&SettingsLoginItemView::OnApplicationFocus>(this));
    Refresh();
}

void SettingsLoginItemView::Refresh() { _loginGroup->SetActive(!_socialService->IsLoggedIn()); }

void SettingsLoginItemView::LoginButtonClick() {
    // exchange() sets the flag and returns its old value: the first click gets false and goes on,
    // a second gets true and stops here. Either result of the login clears the flag again.
    if (std::exchange(_loginRequestSended, true)) return;
    NovaruSplashScreen::SetActiveWaitingIndicator(true);
    _socialService->Login();
}

void SettingsLoginItemView::LoginSucceeded() {
    Refresh();
    NovaruSplashScreen::SetActiveWaitingIndicator(false);
    _loginRequestSended = false;
    // Raised last, because SocialItemsPanel answers by rebuilding its items, which destroys this
    // view.
    LoginSucceed.Raise();
}

void SettingsLoginItemView::LoginFailed() {
    NovaruSplashScreen::SetActiveWaitingIndicator(false);
    _loginRequestSended = false;
}

void SettingsLoginItemView::OnApplicationFocus(bool hasFocus) {
    if (hasFocus && _loginRequestSended) CheckLoginAfterReturn();
}

/// If the player leaves the network's dialog, the network may report neither success nor failure.
engine::Flow SettingsLoginItemView::CheckLoginAfterReturn() {
    const auto isLoggedIn = [this] { return _socialService && _socialService->IsLoggedIn(); };
    const auto logState = [isLoggedIn] {
        Novaru::Core::Analysis::Log::Error(fmt::format("socialService.IsLoggedIn | {0}", isLoggedIn()));
    };
    logState();
    // A success that arrives just after the focus gets this second to be reported before the login
    // counts as failed.
    co_await engine::Seconds(RETURN_SECONDS);
    logState();
    // Treating silence as failure hides the indicator and makes the button usable again. If the
    // user is logged in, the clean-up is left to LoginSucceeded().
    if (!isLoggedIn()) LoginFailed();
}
