#include "game/features/social/ScreenshotSharing.h"

#include "engine/interface/controls/TouchItem.h"
#include "game/common/identity/SocialSettings.h"
#include "game/common/presentation/Pictures.h"
#include "game/features/loading/NovaruSplashScreen.h"
#include "game/features/social/buttons/SocialButton.h"

COMPONENT(ScreenshotSharing, _button);

namespace {
constexpr float SUCCESS_SECONDS = 5;
}  // namespace

void ScreenshotSharing::Share(std::string text) {
    if (!_postingInProgress && SocialSettings::IsLoggedIn()) Post(std::move(text));
}

engine::Flow ScreenshotSharing::Post(std::string text) {
    _postingInProgress = true;
    _button->SetEnabled(false);
    NovaruSplashScreen::SetActiveWaitingIndicator(true, &Owner());
    co_await engine::EndOfFrame();

    engine::Completion<bool> result;
    const auto onResult = [result](bool isSuccess) mutable { result.Set(isSuccess); };
    if (SocialSettings::IsLoggedIn())
        SocialSettings::GetSocialService().Post(std::move(text), MiscToolsCommon::GetScreenshot(),
                                                engine::On(this, onResult));
    else result.Set(false);
    const bool isPosted = co_await result;

    _postingInProgress = false;
    NovaruSplashScreen::SetActiveWaitingIndicator(false);
    if (isPosted)
        Owner().Get<SocialButton>()->ActivateSuccessForTime(SUCCESS_SECONDS,
                                                            engine::On<&ScreenshotSharing::Release>(this));
    else Release();
}

void ScreenshotSharing::Release() { _button->SetEnabled(true); }
