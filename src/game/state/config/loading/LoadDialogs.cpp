#include "game/state/config/loading/LoadDialogs.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ServerMessages.h"
#include "game/common/localization/Localizer.h"
#include "game/features/loading/NovaruSplashScreen.h"
#include "game/state/config/GameData.h"
#include "game/ui/messagebox/MessageBox.h"

using namespace Novaru::MessageBox;

void LoadDialogs::ShowLoadingIndicator(bool isShown, const std::string& message) {
    NovaruSplashScreen::SetActiveWaitingIndicator(isShown);
    if (isShown && !message.empty()) engine::LogInfo("Loading: {}", message);
}

void LoadDialogs::CriticalError(const std::string& text) {
    HideWaitingIndicatorAndClearServerChoose();
    MessageBox::Show(MessageBoxType::Critical, text);
}

void LoadDialogs::ShowConnectionError() { CriticalError(Localizer::Instance->GetText("NTPConnectionError")); }

void LoadDialogs::ShowPlayerBannedWindow(const Novaru::Core::Network::Exceptions::PlayerBannedException& ban) {
    HideWaitingIndicatorAndClearServerChoose();
    NovaruSplashScreen::SetActive(false, true);
    _messageBrokerGlobal->Publish(Novaru::Global::Messages::PlayerBannedMessage{ban.PlayerID(), ban.what()});
}

void LoadDialogs::ShowNetworkErrorDialog(const engine::Callback<>& tryAgain) {
    MessageBox::Show(MessageBoxType::Question,
                     "Network connection failed. Please check your internet connection and try again.",
                     engine::On(this, [tryAgain](MessageBoxAnswer answer) {
                         if (answer == MessageBoxAnswer::Yes) tryAgain();
                         else GameData::QuitGame();
                     }));
}

void LoadDialogs::ShowWarningMessage(std::string_view text) { engine::LogWarning("[GameData] Warning: {}", text); }
