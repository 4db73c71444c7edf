#pragma once
#include "engine/Engine.h"
#include "game/features/social/vk/VKRecords.h"
#include "game/features/social/vk/VKWrappers.h"

namespace NV::VK {

/// The login at VK and its user, for the whole run. Before `Init`, an operation only logs an error.
class VK {
public:
    using User = std::shared_ptr<const VKUser>;

    /// `OnLogin` is raised once `Me` is the logged-in user, also for a login kept from an earlier run.
    static inline engine::PerRun<engine::Event<>> OnInviteWindowShow, OnLogin, OnLogout, OnTokenExpired;
    /// With the platform's error code.
    static inline engine::PerRun<engine::Event<int>> OnFailLogin;
    static inline engine::PerRun<engine::Event<const VKUser&>> OnProfileInfoChange;

    static void Init();
    static void Login(const std::vector<VKScope>& scopes);
    static void Logout();
    static bool IsInitialized() { return Wrapper().IsInitialized(); }
    static bool IsLoggedIn() { return *_haveValidProfile && Wrapper().IsLoggedIn(); }
    static std::optional<VKAccessToken> Token() { return Wrapper().Token(); }
    /// None before the first login; it stays after a logout.
    static User Me() { return *_me; }
    static void SetMe(const User& user);

    /// A failure is logged, and changes nothing.
    static engine::Flow GetProfileInfo(engine::Callback<const VKUser&> onSuccess = {});
    static engine::Flow GetInGameFriends(engine::Callback<const std::vector<VKUser>&> onSuccess,
                                         engine::Callback<const std::string&> onFailure = {});
    /// Throws if `OnInviteWindowShow` has no listener.
    static void ShowInviteWindow() { Wrapper().ShowInviteWindow(*OnInviteWindowShow); }
    /// Invites a user. `onResult` gets whether that has succeeded and, if not, the reason.
    static engine::Flow SendUserRequest(int userId, engine::Callback<bool, const std::string&> onResult);

private:
    static BaseVKWrapper& Wrapper();
    static void TakeUpLogin();

    static inline engine::PerRun<std::shared_ptr<BaseVKWrapper>> _vkWrapper;
    static inline engine::PerRun<bool> _haveValidProfile;
    static inline engine::PerRun<User> _me;
};

}  // namespace NV::VK
