/*
 * Shows the logged-in user of one network and logs them out on request. A confirmed click only
 * asks the service to log out; the view changes when the service raises LogoutSucceed.
 * LogoutSucceeded() then refreshes the view and passes the event on to the panel that owns it.
 */
#include "game/features/hangar/socials/SettingsLogoutItemView.h"

#include "game/common/identity/ISocialService.h"
#include "game/common/localization/Localizer.h"
#include "game/common/logging/Log.h"
#include "game/features/hangar/socials/SocialUserInfoView.h"
#include "game/features/loading/NovaruSplashScreen.h"
#include "game/ui/messagebox/MessageBox.h"

using namespace Novaru::MessageBox;
using engine::On;

COMPONENT(SettingsLogoutItemView, _logoutGroup, _socialUserInfoView, LogoutButtonClick);

void SettingsLogoutItemView::OnWake() {
    Novaru::Core::Analysis::Log::Error(
        fmt::format("m_novaruSplashScreen == null:{0} => Clear after success", !NovaruSplashScreen::Instance));
}

void SettingsLogoutItemView::Initialize(ISocialService& service) {
    _socialService = &service;
    service.LogoutSucceed.Add(On<&SettingsLogoutItemView::LogoutSucceeded>(this));
    Refresh();
}

void SettingsLogoutItemView::Refresh() {
    _logoutGroup->SetActive(_socialService->IsLoggedIn());
    _socialUserInfoView->Initialize(*_socialService);
}

engine::Flow SettingsLogoutItemView::LogoutButtonClick() {
    // The coroutine waits for the player's answer, and a refusal leaves everything as it was.
    if (co_await MessageBox::Ask(Localizer::Instance->GetText("lblLogoutConfirmText"))) _socialService->Logout();
}

void SettingsLogoutItemView::LogoutSucceeded() {
    Refresh();
    NovaruSplashScreen::SetActiveWaitingIndicator(false);
    // Must stay the last step: the panel's handler destroys this view while rebuilding its items.
    LogoutSucceed.Raise();
}
