#include "game/features/social/ScreenshotSharing.h"

#include "engine/interface/controls/TouchItem.h"
#include "game/common/identity/SocialSettings.h"
#include "game/common/presentation/Pictures.h"
#include "game/features/loading/NovaruSplashScreen.h"
#include "game/features/social/buttons/SocialButton.h"
#include "game/ui/messagebox/Inform.h"

COMPONENT(ScreenshotSharing, _button);

namespace {
constexpr float SUCCESS_SECONDS = 5;
}  // namespace

void ScreenshotSharing::Share(std::string text) {
    if (!_postingInProgress && SocialSettings::IsLoggedIn()) Post(std::move(text));
}

engine::Flow ScreenshotSharing::Post(std::string text) {
    _postingInProgress = true;
    co_await engine::EndOfFrame();
    auto picture = MiscToolsCommon::GetScreenshot();  // before the grey button and the indicator are on it
    _button->SetEnabled(false);
    NovaruSplashScreen::SetActiveWaitingIndicator(true, &Owner());

    engine::Completion<bool> result;
    const auto onResult = [result](bool isSuccess) mutable { result.Set(isSuccess); };
    if (SocialSettings::IsLoggedIn())
        SocialSettings::GetSocialService().Post(std::move(text), std::move(picture), engine::On(this, onResult));
    else result.Set(false);
    const bool isPosted = co_await result;

    _postingInProgress = false;
    NovaruSplashScreen::SetActiveWaitingIndicator(false);
    if (isPosted) {
        Owner().Get<SocialButton>()->ActivateSuccessForTime(SUCCESS_SECONDS,
                                                            engine::On<&ScreenshotSharing::Release>(this));
    } else {
        Release();
        // A web portal finishes the post in its own dialog, and reports no success.
        if (!SocialSettings::IsWebPlatform()) Novaru::MessageBox::Inform("lblShareFailed");
    }
}

void ScreenshotSharing::Release() { _button->SetEnabled(true); }
