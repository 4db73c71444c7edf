#include "platform/networks/StandInVkPlugin.h"

#include <fmt/ranges.h>

#include "platform/networks/StandInLogin.h"

namespace platform {

constexpr const char* VK_NETWORK = "vk";

void StandInVkPlugin::Init(int appId, VKSDKListener& listener) {
    _listener = &listener;
    _listener->DebugCallback(fmt::format("The VK stand-in serves application {}", appId));
}

void StandInVkPlugin::Login(std::vector<std::string> scopes) {
    _listener->DebugCallback(fmt::format("The VK stand-in is asked for {}", fmt::join(scopes, ",")));
    if (!StandInDialog::Instance) AskForLogin();
}

engine::Flow StandInVkPlugin::AskForLogin() {
    const bool isAllowed = co_await StandInLogin::Ask(VK_NETWORK);
    const auto token = GetAccessToken();
    if (isAllowed && token) _listener->OnLoginCallback(*token);
    else _listener->OnLoginFailedCallback(CANCELLED);
}

void StandInVkPlugin::Logout() {
    StandInLogin::Forget(VK_NETWORK);
    _listener->OnLogoutCallback();
}

void StandInVkPlugin::ExpireToken() {
    StandInLogin::Forget(VK_NETWORK);
    _listener->OnTokenExpiredCallback();
}

std::optional<VkPluginToken> StandInVkPlugin::GetAccessToken() const {
    const auto login = StandInLogin::Kept(VK_NETWORK);
    if (!login) return {};
    return VkPluginToken{login->userId, login->token};
}

}  // namespace platform
