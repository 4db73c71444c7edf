#pragma once
#include "engine/Engine.h"
#include "game/features/social/vk/VKAccessToken.h"

NAMED_ENUM(VKScope, int, NOTIFY, FRIENDS, PHOTOS, AUDIO, VIDEO, STORIES, PAGES, STATUS, NOTES, MESSAGES, WALL, ADS,
           OFFLINE, DOCS, GROUPS, NOTIFICATIONS, STATS, EMAIL, MARKET, PHONE)

namespace NV::VK {

/// Returns `isInitialized`, and logs an error if it is false.
bool CheckInitialized(bool isInitialized);

/// The VK login of one platform.
class BaseVKWrapper {
public:
    virtual ~BaseVKWrapper() = default;

    engine::Event<> OnTokenExpired, OnInitialize, OnLogin, OnLogout;
    /// With the platform's error code.
    engine::Event<int> OnLoginFailed;

    virtual bool IsInitialized() const = 0;
    virtual bool IsLoggedIn() const = 0;
    virtual std::optional<VKAccessToken> Token() = 0;
    virtual void Init(int appId) = 0;
    virtual void Login(const std::vector<VKScope>& scopes) = 0;
    virtual void Logout() = 0;
    /// Raises the event, on which the game opens its own window. Throws if the event has no listener.
    void ShowInviteWindow(engine::Event<>& showWindow);
};

/// For platforms without a VK plug-in.
class UnsupportedVKWrapper : public BaseVKWrapper {
public:
    bool IsInitialized() const override { return false; }
    bool IsLoggedIn() const override { return false; }
    std::optional<VKAccessToken> Token() override { return {}; }
    void Init(int /*appId*/) override { Complain(); }
    void Login(const std::vector<VKScope>& /*scopes*/) override { Complain(); }
    void Logout() override { Complain(); }

private:
    static void Complain();
};

namespace Android {

/// Drives the phone's VK plug-in, and turns its callbacks into events.
class AndroidVkWrapper : public BaseVKWrapper, private platform::VKSDKListener {
public:
    bool IsInitialized() const override { return _isInitialized; }
    bool IsLoggedIn() const override { return _nativeWrapper && _nativeWrapper->IsLoggedIn(); }
    /// The last login's, also after its logout.
    std::optional<VKAccessToken> Token() override;
    void Init(int appId) override;
    void Login(const std::vector<VKScope>& scopes) override;
    void Logout() override;

private:
    void OnLoginCallback(const platform::VkPluginToken& token) override;
    void OnLoginFailedCallback(int errorCode) override { OnLoginFailed.Raise(errorCode); }
    void OnLogoutCallback() override { OnLogout.Raise(); }
    void OnTokenExpiredCallback() override { OnTokenExpired.Raise(); }
    void DebugCallback(const std::string& text) override;

    engine::Ref<platform::VkPlugin> _nativeWrapper;
    bool _isInitialized = false;
    std::optional<AndroidVKAccessToken> _token;
};

}  // namespace Android
}  // namespace NV::VK
