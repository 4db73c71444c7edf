/*
 * Holds what the social networks on web pages have in common: talking to the page, ending a login,
 * keeping friends and prices, uploading pictures and rewarding invitations. A derived class runs
 * its own login and ends it with success or failure here, which raises the events that listeners
 * wait for. Prices are rebuilt from the server's data through the derived class's reading of each
 * entry. Access to the hosting page is conditional, so exposing methods and showing activity do
 * nothing outside one.
 */
#include "game/features/social/web/WebSocialService.h"

#include "engine/crypto/Base64.h"
#include "engine/interface/look/Pixels.h"
#include "engine/network/PercentEncoding.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ServerMessages.h"
#include "game/common/logging/Secrets.h"
#include "game/common/presentation/GameWindow.h"
#include "game/features/social/web/WebTools.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/config/rules/ServiceOptions.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/network/servers/ServersList.h"
#include "game/state/profile/ProfileInfo.h"
#include "platform/Build.h"
#include "platform/HostingPage.h"

using namespace Novaru::Core::Network;
using namespace Novaru::Core::Network::ServerSystem;
using namespace Novaru::Social;
using engine::Json;
using engine::On;
using platform::HostingPage;

COMPONENT(WebSocialService);

void WebSocialService::OnWake() {
    // Subscribing covers data that comes later, and the check below covers data that came before
    // this component woke. Without it, the prices would stay empty until the next message.
    _messageBrokerGlobal->Receive<Novaru::Global::Messages::ServerDataReceivedMessage>().Subscribe(
        On<&WebSocialService::UpdatePrices>(this));
    if (_gameData->ServerDataReceived()) UpdatePrices();
}

// ---- the page

void WebSocialService::Expose(const std::string& method, const engine::Callback<const std::string&>& receiver) const {
    if (HostingPage::Current) HostingPage::Current->Expose(Name(), method, receiver);
}

engine::Task<Json> WebSocialService::AskPage(std::string function, Json::List arguments) {
    const Json answer = co_await WebTools::Ask(std::move(function), std::move(arguments));
    // The page may answer with an object or with JSON in text form. Text is parsed here, so
    // callers can index either kind in the same way.
    co_return answer.IsString() ? Parse(answer.AsString()) : answer;
}

engine::Task<bool> WebSocialService::Arrives(std::function<bool()> condition) {
    // The result is the index of whichever finishes first: 0 is the condition, 1 the time limit.
    // Running out of time thus gives false instead of waiting forever.
    co_return co_await engine::AnyOf(engine::Until(condition), engine::RealSeconds(WebTools::ANSWER_SECONDS)) == 0;
}

void WebSocialService::LeaveFullScreen() {
    if (engine::Screen::Current().IsFullScreen()) GoWindow();
}

void WebSocialService::LogToConsole(std::string_view text) {
    // Outside debug builds nothing is written, neither to the page's console nor to the game's
    // log.
    if (!platform::Build().isDebug) return;
    WebTools::LogToConsole(text);
    engine::LogLine(ExcerptWithoutSecrets(text));
}

// ---- the user

void WebSocialService::FinishLogin(std::string firstName, std::string lastName) {
    // A login without a user identifier counts as failed, even if the network answered.
    if (Uid().empty()) return FailLogin();
    // The player is stored before the events are raised, so that listeners already find the new
    // data.
    _player = {.Social = {{Platform(), Uid(), std::move(firstName), std::move(lastName), AvatarUrl()}}};
    InitializationFinished.Raise(*this, SocialInitializationState::Success);
    LoginSucceed.Raise(*this);
}

void WebSocialService::FailLogin() {
    InitializationFinished.Raise(*this, SocialInitializationState::Error);
    LoginFail.Raise();
}

// Replaces the whole list. An entry may be a record with a "uid" or the bare identifier; empty
// identifiers and the player's own are left out. For player 7, the entries 5, {"uid":"6"} and 7
// leave 5 and 6.
void WebSocialService::SetFriends(const Json& friends) {
    _friends.clear();
    for (const Json& each : friends.Items())
        if (std::string uid = TextOf(each.IsObject() ? each["uid"] : each); !uid.empty() && uid != Uid())
            _friends.push_back(std::move(uid));
}

std::optional<std::vector<std::string>> WebSocialService::GetFriendsAppUsersIds() const { return _friends; }

// ---- prices

void WebSocialService::UpdatePrices() {
    // Clearing first drops goods that the new price list no longer contains.
    _goods.clear();
    for (const auto& [key, entry] : _gameData->social.socialPrices.Members()) _goods.Set(key, ReadGoods(key, entry));
}

std::optional<SocialPrice> WebSocialService::GetPriceById(const std::string& itemId) const {
    const SocialGoods* goods = FindGoods(itemId);
    return goods ? std::optional(goods->price) : std::nullopt;
}

std::string WebSocialService::GetPriceStringById(const std::string& itemId) const {
    // Goes through the virtual lookup, so a class that finds prices in another way gets matching
    // texts. An unknown item gives empty text.
    const auto price = GetPriceById(itemId);
    return price ? price->PriceString() : "";
}

// ---- posts, invitations and their rewards

engine::Task<WebSocialService::Uploaded> WebSocialService::Upload(std::string path, std::string uploadUrl,
                                                                  Picture picture) {
    if (!picture || !picture->IsPicture()) co_return Uploaded{.answer = {}, .error = "no picture"};
    // Encoding to JPEG and Base64 is slow work, so it runs on a worker while this coroutine waits.
    // The lambda holds its own copy of the picture's handle.
    std::string image = co_await engine::OnWorker(
        [picture] { return engine::EncodeBase64(ui::EncodeJpeg({picture->width, picture->pixels})); });
    auto request = NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, std::move(path));
    // The network's upload address is optional and is left out of the request when empty.
    if (!uploadUrl.empty()) request.AddField("uploadUrl", std::move(uploadUrl));
    request.AddField("image", std::move(image));

    const auto answer = co_await _networkProcessor->Ask(request, UntilDestroyed());
    // Exactly one side is filled: the data on success, or the name of the server's error.
    if (answer) co_return Uploaded{.answer = answer->Data(), .error = {}};
    co_return Uploaded{.answer = {}, .error = std::string(engine::NameOf(answer.error().ServerError()))};
}

std::string WebSocialService::WithLink(const std::string& text, std::string_view network,
                                       std::string_view application) const {
    const auto& server = _serversList->Current();
    // The prefix comes from the settings if they name a page for this network, otherwise from the
    // current server's end point. The application follows it without a separator: for "vk" and
    // "12" the default ends in "/networks/vk/app12".
    const std::string prefix = engine::Settings::Current()["applicationPages"][network].StringOr(
        fmt::format("{}/networks/{}/app", server ? server->EndPoint() : "", network));
    return fmt::format("{} {}{}", text, prefix, engine::PercentEncode(application));
}

// Without an available bonus nothing is requested and the callback is never run. Otherwise it runs
// only if the server confirms the payment.
void WebSocialService::RewardInvitation(const engine::Callback<>& onPaid) {
    if (!SocialSettings::Instance->IsBonusForInviteAvailable()) return;
    NetworkProcessorEx::EnqueueRequestFuelForInvite(*_networkProcessor, On(this, [onPaid](bool isPaid) {
        if (isPaid) onPaid();
    }));
}

void WebSocialService::LogFuelIncrease() const {
    LogToConsole(fmt::format("Fuel increased by {}", _gameData->rules.fuelForInvite));
}

bool WebSocialService::HasDone(SocialAction action) const {
    return std::ranges::count(_profileInfo->socialActivity, action) > 0;
}

void WebSocialService::ShowActivity(const Json& actions) {
    if (HostingPage::Current)
        HostingPage::Current->Evaluate(fmt::format("updateSocialActivity({0});", actions.ToText()));
}
