#include "game/state/config/loading/LoadDialogs.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ServerMessages.h"
#include "game/common/localization/Localizer.h"
#include "game/state/config/GameData.h"
#include "game/state/project/IAlerts.h"

using namespace Novaru::MessageBox;

void LoadDialogs::ShowLoadingIndicator(bool isShown, const std::string& message) {
    IAlerts::Current().ShowWaitingIndicator(isShown);
    if (isShown && !message.empty()) engine::LogInfo("Loading: {}", message);
}

void LoadDialogs::CriticalError(const std::string& text) {
    HideWaitingIndicatorAndClearServerChoose();
    IAlerts::Current().ShowMessage(MessageBoxType::Critical, text);
}

void LoadDialogs::ShowConnectionError() { CriticalError(Localizer::Instance->GetText("NTPConnectionError")); }

void LoadDialogs::ShowPlayerBannedWindow(const Novaru::Core::Network::Exceptions::PlayerBannedException& ban) {
    HideWaitingIndicatorAndClearServerChoose();
    IAlerts::Current().ShowOverlay(false, true);
    _messageBrokerGlobal->Publish(Novaru::Global::Messages::PlayerBannedMessage{ban.PlayerID(), ban.what()});
}

void LoadDialogs::ShowNetworkErrorDialog(const engine::Callback<>& tryAgain) {
    IAlerts::Current().ShowMessage(MessageBoxType::Question,
                                   "Network connection failed. Please check your internet connection and try again.",
                                   engine::On(this, [tryAgain](MessageBoxAnswer answer) {
                                       if (answer == MessageBoxAnswer::Yes) tryAgain();
                                       else GameData::QuitGame();
                                   }));
}

void LoadDialogs::ShowWarningMessage(std::string_view text) { engine::LogWarning("[GameData] Warning: {}", text); }
