#include "game/features/social/buttons/SocialButton.h"

#include "engine/interface/Sprite.h"
#include "engine/tweens/Tweens.h"
#include "game/common/identity/SocialSettings.h"

COMPONENT(SocialButton, _socialNetworkLogo, _socialNotLoggedInLogo, _successCircle, _successCheck);

namespace {
constexpr float STEP_SECONDS = 1;
}

void SocialButton::OnStart() {
    ClearStatus();
    SocialSettings::LoginSucceed->Add(engine::On<&SocialButton::ChangeLogo>(this));
    SocialSettings::LogoutSucceed->Add(engine::On<&SocialButton::ChangeLogo>(this));
    ChangeLogo();
}

void SocialButton::ChangeLogo() {
    const bool canPost = SocialSettings::IsLoggedIn() && !SocialSettings::PlatformFacebook();
    Owner().SetActive(canPost);
    if (!canPost || !_socialNetworkLogo) return;

    _socialNetworkLogo->Owner().SetActive(true);
    if (_socialNotLoggedInLogo) _socialNotLoggedInLogo->SetActive(false);
    if (SocialSettings::PlatformVkontakte()) _socialNetworkLogo->SetImage("linkPanelvk");
    if (SocialSettings::PlatformOdnoklassniki()) _socialNetworkLogo->SetImage("linkPanelok");
    if (SocialSettings::PlatformMoimir()) _socialNetworkLogo->SetImage("linkPanelmail");
}

void SocialButton::ClearStatus() {
    if (!_successCircle || !_successCheck) return;
    _successCircle->SetAlpha(0);
    DrawCheckUpTo(0);
}

void SocialButton::DrawCheckUpTo(float share) { _successCheck->SetShown({{0, 0}, {share, 1}}); }

engine::Flow SocialButton::ActivateSuccessForTime(float seconds, engine::Callback<> onFinished) {
    ClearStatus();
    engine::tweens::Fade(*_successCircle, 1, STEP_SECONDS);
    co_await engine::Seconds(STEP_SECONDS);
    engine::tweens::Number(*this, [] { return 0.F; }, [this](float share) { DrawCheckUpTo(share); }, 1, STEP_SECONDS);
    co_await engine::Seconds(STEP_SECONDS + seconds);
    ClearStatus();
    onFinished();
}
