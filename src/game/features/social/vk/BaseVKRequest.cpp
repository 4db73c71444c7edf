#include "game/features/social/vk/BaseVKRequest.h"

#include <fmt/ranges.h>

#include "game/common/logging/Secrets.h"
#include "game/features/social/vk/VK.h"
#include "game/features/social/vk/VKSettings.h"
#include "platform/networks/NetworkAccess.h"

using namespace engine;

namespace NV::VK {

void BaseVKRequest::Execute() {
    const auto token = VK::Token();
    if (!token) throw std::runtime_error("Can't send request without AccessToken!");
    const WebForm query{{"access_token", token->AccessToken}, {"v", VKSettings::APIVersion()}};
    const std::string methods = platform::NetworkAddress("vkMethods", "vk/method/");
    Send(HttpRequest::Post(fmt::format("{}{}?{}", methods, Method(), query.Encoded()), _parameters));
}

Completion<> BaseVKRequest::Yield() {
    Completion<> ended;
    OnComplete.Add(On([ended]() mutable { ended.Set(); }));
    Execute();
    if (!_isExecuting) ended.Set();
    return ended;
}

std::string BaseVKRequest::GetEnumerationString(const std::vector<std::string>& items) {
    return fmt::to_string(fmt::join(items, ","));
}

void BaseVKRequest::Send(HttpRequest request) {
    _isExecuting = true;
    Transfer(_self, std::move(request));
}

/// An event's listener may destroy the request, so `sender` is checked again after each event.
Flow BaseVKRequest::Transfer(std::weak_ptr<BaseVKRequest*> sender, HttpRequest request) {
    const HttpResponse response = co_await platform::AskNetwork(std::move(request));
    if (sender.expired()) co_return;
    BaseVKRequest& self = **sender.lock();
    self.TakeTransfer(response);
    if (sender.expired()) co_return;
    self._isExecuting = false;
    self.OnComplete.Raise();
}

void BaseVKRequest::TakeTransfer(const HttpResponse& response) {
    if (response.IsSuccess()) return ParseResponse(response.body);
    _failure = response.error;
    LogError("{}", ExcerptWithoutSecrets(response.error));
}

}  // namespace NV::VK
