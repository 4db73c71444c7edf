#include "game/features/hangar/socials/email/EmailRequests.h"

#include "game/common/identity/SocialSettings.h"
#include "game/common/logging/Log.h"
#include "game/common/logging/Secrets.h"
#include "game/features/hangar/bank/IapManager.h"
#include "game/features/loading/Busy.h"
#include "game/features/loading/Waiting.h"
#include "game/features/social/friends/FriendsManager.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/network/startup/NetworkEx.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/messagebox/Inform.h"
#include "game/ui/pages/GUIPager.h"

using namespace Novaru::Core::Network;
using namespace Novaru::Core::Network::ServerSystem;
using namespace Novaru::MessageBox;

namespace EmailRequests {

namespace {

constexpr const char *REGISTRATION_ROUTE = "/player/registration/register", *LOGIN_ROUTE = "/player/login";

/// If only a login's answer was lost, the session has another account already, which would pay for what this one buys.
/// A save brings its profile, so nothing else happens before one has succeeded.
engine::Task<> LearnWhoPlays() {
    while (!co_await ProfileInfo::Instance->Save())
        co_await MessageBox::ShowUntilRead(Localizer::Instance->GetText("NTPConnectionError"));
}

/// Returns the server's answer. After a failure, shows the error and returns none.
engine::Task<std::optional<NetworkResponse>> Send(engine::Ref<INetworkProcessor> processor,
                                                  NetworkRequestWithContent request) {
    const Waiting waiting;
    const auto answer = co_await processor->Ask(request);
    if (answer) co_return *answer;
    const NetworkError& error = answer.error();
    if (error.IsServerError()) NetworkEx::ExNetworkErrorShow(int(error.ServerError()));
    else if (request.Endpoint() == LOGIN_ROUTE) co_await LearnWhoPlays();
    else Inform("NTPConnectionError");
    co_return std::nullopt;
}

/// Settles the payments and saves the profile of the current account, since a save after the login would go to the
/// other account. Returns whether the login may proceed.
engine::Task<bool> CompleteAccount() {
    std::optional<Waiting> waiting(std::in_place);
    const bool isPaidOut = co_await IapManager::Instance->SettlePayments();
    const bool isSaved = isPaidOut && co_await ProfileInfo::Instance->Save();
    waiting.reset();
    if (isSaved) co_return true;
    if (isPaidOut) co_return co_await MessageBox::Ask(Localizer::Instance->GetText("lblLogInUnsaved"));
    Inform("lblLogInUnpaid");
    co_return false;
}

}  // namespace

engine::Flow Register(engine::Ref<INetworkProcessor> processor, std::string email) {
    std::optional<Busy> busy(std::in_place);
    auto request = NetworkProcessorEx::CreateRequestWithContent(*processor, REGISTRATION_ROUTE);
    if (!co_await Send(processor, request.AddField("email", email))) co_return;
    busy.reset();
    co_await MessageBox::ShowUntilRead(Localizer::Instance->GetText("successfulRegistrationMessage"));
    GUIPager::ToMainMenu();
}

engine::Flow LogIn(engine::Ref<INetworkProcessor> processor, std::string email, std::string password) {
    const Busy busy;
    if (!co_await CompleteAccount()) co_return;
    SocialSettings::GetSocialService().Logout();
    auto request = NetworkProcessorEx::CreateRequestWithContent(*processor, LOGIN_ROUTE);
    const auto answer = co_await Send(processor, request.AddField("email", email).AddField("password", password));
    if (!answer) co_return;
    if (ProfileInfo::Instance->LoadProfile(answer->Data()["profile"])) {
        GUIPager::ToMainMenu();
        co_return FriendsManager::Instance->ForceUpdateFriends();
    }
    const std::string excerpt = ExcerptWithoutSecrets(answer->Text());
    Novaru::Core::Analysis::Log::Error("GameAccount OnLoginResult: Can't load profile " + excerpt, true);
    NetworkProcessorEx::EnqueueRequestPlayerLog(*processor, "Login", "loadFailed", {{"response", excerpt}});
}

}  // namespace EmailRequests
