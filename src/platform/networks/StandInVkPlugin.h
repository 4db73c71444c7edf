#pragma once
#include "platform/networks/VkPlugin.h"

namespace platform {

/// The VK plug-in of this build: it signs in at the networks' double, whose users grant every scope.
class StandInVkPlugin : public engine::Service, public VkPlugin {
public:
    /// The error code of a login that the player has cancelled.
    static constexpr int CANCELLED = 1;

    void Init(int appId, VKSDKListener& listener) override;
    void Login(std::vector<std::string> scopes) override;
    void Logout() override;
    bool IsLoggedIn() const override { return GetAccessToken().has_value(); }
    std::optional<VkPluginToken> GetAccessToken() const override;

    /// Ends the login as VK does when it withdraws a token. The double's own tokens never expire.
    void ExpireToken();

private:
    engine::Flow AskForLogin();

    VKSDKListener* _listener = nullptr;
};

}  // namespace platform
