#include "game/features/hangar/socials/email/EmailRequests.h"

#include "game/common/localization/Localizer.h"
#include "game/common/logging/Log.h"
#include "game/common/logging/Secrets.h"
#include "game/features/loading/Waiting.h"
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

engine::Task<bool> SaveProfile() {
    const Waiting waiting;
    co_return co_await ProfileInfo::Instance->Save();
}

engine::Task<std::optional<NetworkResponse>> Send(engine::Ref<INetworkProcessor> processor,
                                                  NetworkRequestWithContent request) {
    const Waiting waiting;
    auto answer = co_await processor->Ask(request);
    if (answer) co_return *answer;
    if (answer.error().IsServerError()) ShowRefusal(answer.error());
    else ProfileInfo::Instance->SaveToServer();  // brings the other profile if only the login's answer was lost
    co_return std::nullopt;
}

}  // namespace

engine::Flow Register(engine::Ref<INetworkProcessor> processor, std::string email) {
    auto request = NetworkProcessorEx::CreateRequestWithContent(*processor, REGISTRATION_ROUTE);
    request.AddField("email", email);
    if (co_await Send(processor, request))
        MessageBox::Show(MessageBoxType::Info, Localizer::Instance->GetText("successfulRegistrationMessage"),
                         On([] { ShowMainMenu(); }));
}

engine::Flow LogIn(engine::Ref<INetworkProcessor> processor, std::string email, std::string password) {
    // The account that is left keeps all that was done with it. A save behind the login would go to the other one.
    const bool isSaved = co_await SaveProfile();
    if (!isSaved && !co_await MessageBox::Ask(Localizer::Instance->GetText("lblLogInUnsaved"))) co_return;
    auto request = NetworkProcessorEx::CreateRequestWithContent(*processor, LOGIN_ROUTE);
    request.AddField("email", email).AddField("password", password);
    const auto answer = co_await Send(processor, request);
    if (!answer) co_return;
    if (ProfileInfo::Instance->LoadProfile(answer->Data()["profile"])) {
        ShowMainMenu();
        co_return FriendsManager::Instance->ForceUpdateFriends();
    }
    const std::string excerpt = ExcerptWithoutSecrets(answer->Text());
    Novaru::Core::Analysis::Log::Error("GameAccount OnLoginResult: Can't load profile " + excerpt, true);
    NetworkProcessorEx::EnqueueRequestPlayerLog(*processor, "Login", "loadFailed", {{"response", excerpt}});
}

}  // namespace EmailRequests
