#include "game/features/hangar/socials/email/EmailRequests.h"

#include "game/common/localization/Localizer.h"
#include "game/common/logging/Log.h"
#include "game/common/logging/Secrets.h"
#include "game/features/loading/NovaruSplashScreen.h"
#include "game/features/social/friends/FriendsManager.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/network/startup/NetworkEx.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/messagebox/MessageBox.h"
#include "game/ui/pages/GUIPager.h"

using namespace Novaru::Core::Network;
using namespace Novaru::Core::Network::ServerSystem;
using namespace Novaru::MessageBox;
using engine::On;

namespace EmailRequests {

namespace {

constexpr const char* REGISTRATION_ROUTE = "/player/registration/register";
constexpr const char* LOGIN_ROUTE = "/player/login";

void ShowMainMenu() {
    if (GUIPager::HasInstance()) GUIPager::ToMainMenu();
}

void ShowRefusal(const NetworkError& error) {
    MessageBox::Show(MessageBoxType::Info,
                     NetworkEx::ExGetLocalizationServerError(*Localizer::Instance, int(error.ServerError())));
}

void OnRegistered() {
    MessageBox::Show(MessageBoxType::Info, Localizer::Instance->GetText("successfulRegistrationMessage"),
                     On([] { ShowMainMenu(); }));
}

void OnLoginResult(INetworkProcessor& processor, const NetworkResponse& answer) {
    if (ProfileInfo::Instance->LoadProfile(answer.Data()["profile"])) {
        ShowMainMenu();
        return FriendsManager::Instance->ForceUpdateFriends();
    }
    const std::string excerpt = ExcerptWithoutSecrets(answer.Text());
    Novaru::Core::Analysis::Log::Error("GameAccount OnLoginResult: Can't load profile " + excerpt, true);
    NetworkProcessorEx::EnqueueRequestPlayerLog(processor, "Login", "loadFailed", {{"response", excerpt}});
}

void Send(INetworkProcessor& processor, const NetworkRequest& request,
          const engine::Callback<const NetworkResponse&>& onAnswer) {
    NovaruSplashScreen::SetActiveWaitingIndicator(true);
    const auto succeed = [onAnswer](const NetworkResponse& answer) {
        NovaruSplashScreen::SetActiveWaitingIndicator(false);
        onAnswer(answer);
    };
    const auto fail = [](const NetworkError& error) {
        NovaruSplashScreen::SetActiveWaitingIndicator(false);
        if (error.IsServerError()) return ShowRefusal(error);
        ProfileInfo::Instance->SaveToServer();  // brings the other profile if only the login's answer was lost
    };
    processor.EnqueueRequest(request, On(succeed), On(fail));
}

}  // namespace

void Register(INetworkProcessor& processor, const std::string& email) {
    auto request = NetworkProcessorEx::CreateRequestWithContent(processor, REGISTRATION_ROUTE);
    request.AddField("email", email);
    Send(processor, request, On([] { OnRegistered(); }));
}

void LogIn(INetworkProcessor& processor, const std::string& email, const std::string& password) {
    auto request = NetworkProcessorEx::CreateRequestWithContent(processor, LOGIN_ROUTE);
    request.AddField("email", email).AddField("password", password);
    const auto logIn = [&processor, request] {
        Send(processor, request, On([&processor](const NetworkResponse& answer) { OnLoginResult(processor, answer); }));
    };
    NovaruSplashScreen::SetActiveWaitingIndicator(true);
    // The account that is left keeps all that was done with it. A save behind the login would go to the other one.
    ProfileInfo::Instance->SaveToServer(On([logIn](bool isSaved) {
        if (isSaved) return logIn();
        NovaruSplashScreen::SetActiveWaitingIndicator(false);
        MessageBox::Show(MessageBoxType::Question, Localizer::Instance->GetText("lblLogInUnsaved"),
                         On([logIn](MessageBoxAnswer answer) {
                             if (answer == MessageBoxAnswer::Yes) logIn();
                         }));
    }));
}

}  // namespace EmailRequests
