#include "game/features/social/vk/VK.h"

#include "game/common/logging/Secrets.h"
#include "game/features/social/vk/VKRequests.h"
#include "game/features/social/vk/VKSettings.h"

using namespace engine;

namespace NV::VK {

BaseVKWrapper& VK::Wrapper() {
    if (*_vkWrapper) return **_vkWrapper;
    BaseVKWrapper& wrapper = *(*_vkWrapper = std::make_shared<Android::AndroidVkWrapper>());
    wrapper.OnInitialize.Add(On([] {
        if (Wrapper().IsLoggedIn()) TakeUpLogin();
    }));
    wrapper.OnLogin.Add(On([] { TakeUpLogin(); }));
    wrapper.OnLoginFailed.Add(On([](int errorCode) { OnFailLogin->Raise(errorCode); }));
    wrapper.OnLogout.Add(On([] {
        *_haveValidProfile = false;
        OnLogout->Raise();
    }));
    wrapper.OnTokenExpired.Add(On([] { OnTokenExpired->Raise(); }));
    return wrapper;
}

/// A profile that arrives after a logout does not count as a login.
void VK::TakeUpLogin() {
    GetProfileInfo(On([] {
        if (Wrapper().IsLoggedIn()) OnLogin->Raise();
    }));
}

void VK::Init() {
    if (IsInitialized()) return;
    *_haveValidProfile = false;
    Wrapper().Init(VKSettings::AppID());
}

void VK::Login(const std::vector<VKScope>& scopes) {
    if (CheckInitialized(IsInitialized())) Wrapper().Login(scopes);
}

void VK::Logout() {
    if (CheckInitialized(IsInitialized())) Wrapper().Logout();
}

void VK::SetMe(const User& user) {
    if (std::exchange(*_me, user) != user && user) OnProfileInfoChange->Raise(*user);
}

Flow VK::GetProfileInfo(Callback<const VKUser&> onSuccess) {
    if (!CheckInitialized(IsInitialized())) co_return;
    const auto token = Token();
    if (!token) co_return LogError("Can't load profile info. Nobody is logged in");

    VKRequestUsersByID request;
    request.AddUserID(token->UserID).AddField(VKUserField::photo_50);
    co_await request.Yield();
    if (!Wrapper().IsLoggedIn() || Token()->UserID != token->UserID) co_return;  // another user has logged in since
    if (!request.Response) co_return LogError("Can't load profile info. {}", ExcerptWithoutSecrets(request.Failure()));
    if (request.Response->empty()) co_return LogError("Can't load profile info. The answer holds no user");

    const User me = std::make_shared<VKUser>(request.Response->front());
    SetMe(me);
    *_haveValidProfile = true;
    onSuccess(*me);
}

Flow VK::GetInGameFriends(Callback<const VKUsers&> onSuccess, Callback<const std::string&> onFailure) {
    if (!CheckInitialized(IsInitialized())) co_return;
    VKRequestGetFriendsInGame request;
    co_await request.Yield();
    co_await Until([&request] { return !request.IsLoadingUsers(); });
    if (request.Response) onSuccess(*request.Response);
    else onFailure(request.Failure());
}

Flow VK::SendUserRequest(int userId, Callback<bool, const std::string&> onResult) {
    VKRequestSendInvite request;
    request.InviteUserID = userId;
    co_await request.Yield();
    onResult(request.Result.has_value(), request.Result ? "" : request.Failure());
}

}  // namespace NV::VK
