#pragma once
#include "engine/Engine.h"

namespace platform {

/// The token of a VK login. The date is in Unix seconds; 0 for a token that never expires.
struct VkPluginToken {
    int userId = 0;
    std::string accessToken;
    std::int64_t expirationDate = 0;
};

/// Receives the callbacks of the VK plug-in, on the main thread.
class VKSDKListener {
public:
    virtual void OnLoginCallback(const VkPluginToken& token) = 0;
    virtual void OnLoginFailedCallback(int errorCode) = 0;
    virtual void OnLogoutCallback() = 0;
    virtual void OnTokenExpiredCallback() = 0;
    virtual void DebugCallback(const std::string& text) = 0;

protected:
    ~VKSDKListener() = default;
};

/// The phone's VK plug-in, which shows the login dialog and keeps a login across runs.
class VkPlugin {
public:
    /// The listener must last for the run.
    virtual void Init(int appId, VKSDKListener& listener) = 0;
    /// The scopes are names such as "WALL". The outcome goes to the listener.
    virtual void Login(std::vector<std::string> scopes) = 0;
    virtual void Logout() = 0;
    virtual bool IsLoggedIn() const = 0;
    virtual std::optional<VkPluginToken> GetAccessToken() const = 0;

protected:
    ~VkPlugin() = default;
};

}  // namespace platform
