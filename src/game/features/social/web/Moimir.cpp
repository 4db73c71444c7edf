/*
 * Connects the game to Mail.ru's portal through the page's MMAPIWrapper functions. The page
 * replies in two ways: to methods exposed by name in OnWake, and to numbered records of
 * CallbackPool for single questions and dialogs. Init asks for the application's parameters and
 * the profile, waits for both, loads the friends and finishes the login. Payments and invitations
 * hide the game and show it again when the portal reports its dialog closed. A post first brings
 * its picture to the portal and then opens the stream dialog with the picture's address.
 */
#include "game/features/social/web/Moimir.h"

#include "game/common/data/JsonPrefs.h"
#include "game/common/identity/AchievementsIds.h"
#include "game/common/identity/IMailRuData.h"
#include "game/common/localization/Localizer.h"
#include "game/features/loading/Waiting.h"
#include "game/features/social/web/CallbackPool.h"
#include "game/features/social/web/WebTools.h"
#include "game/state/profile/ProfileInfo.h"

using engine::Json;
using engine::On;

COMPONENT(Moimir);

namespace {
constexpr const char* ALBUM = "_myphoto";
}

// Login, Logout and JoinGroup end here. The login needs no call from outside, as OnStart begins
// it.
void Moimir::ThrowNotImplemented() { throw std::logic_error("The operation is not implemented for Mail.ru."); }

void Moimir::OnWake() {
    WebSocialService::OnWake();
    // The page calls these methods by text, so the names must match those that Init sends.
    Expose("GetAppParametersCallback", On<&Moimir::GetAppParametersCallback>(this));
    Expose("GetProfileInfoCallback", On<&Moimir::GetProfileInfoCallback>(this));
    Expose("PaymentCallback", On<&Moimir::PaymentCallback>(this));
    Expose("PaymentDialogStatus", On<&Moimir::PaymentDialogStatus>(this));
    Expose("FriendInvitationCallback", On<&Moimir::FriendInvitationCallback>(this));
}

// ---- the user

engine::Flow Moimir::Init() {
    WebTools::Call("MMAPIWrapper.get_app_params", {Name(), "GetAppParametersCallback"});
    WebTools::Call("MMAPIWrapper.get_profile_info", {Name(), "GetProfileInfoCallback"});
    // The listeners are installed before the wait, so they are in place however long the login
    // takes.
    InstallEventListener("PaymentCallback", "app.incomingPayment");
    InstallEventListener("FriendInvitationCallback", "app.friendsInvitation");
    InstallEventListener("PaymentDialogStatus", "app.paymentDialogStatus");
    // The two answers may come in either order, so the wait is for both flags. The friends are
    // loaded before FinishLogin, so that they are set by the time the login is complete.
    if (!co_await Arrives([this] { return _areAppParametersLoaded && _isProfileLoaded; })) co_return FailLogin();
    co_await GetFriendsAppUsers();
    FinishLogin(TextOf(_profile["first_name"]), TextOf(_profile["last_name"]));
}

void Moimir::InstallEventListener(const std::string& method, const std::string& event) const {
    LogToConsole("Installing event listener for " + event);
    WebTools::Call("MMAPIWrapper.install_event_listener", {Name(), method, event});
}

engine::Task<> Moimir::GetFriendsAppUsers() {
    SetFriends(co_await callByCallbackAndParams("mailru.common.friends.getAppUsers", {true}));
}

void Moimir::GetAppParametersCallback(const std::string& result) {
    LogToConsole("GetAppParametersCallback result\n" + result);
    _appParams = Parse(result);
    // Raised after _appParams is filled, since Init may go on as soon as both flags are set.
    _areAppParametersLoaded = true;
}

void Moimir::GetProfileInfoCallback(const std::string& result) {
    LogToConsole("GetProfileInfoCallback result\n" + result);
    _profile = Parse(result);
    _isProfileLoaded = true;
}

ISocialService::AuthParams Moimir::GetAuthParams() const {
    // The map sorts the parameters by name, whatever order the page sent them in. The signature is
    // left out here and travels in its own field.
    std::map<std::string, std::string> byName;
    for (const auto& [name, value] : _appParams.Members())
        if (name != "sig") byName[name] = TextOf(value);
    std::string signedText;
    // Pairs are joined without a separator: vid 2 and app_id 1 give "app_id=1vid=2".
    for (const auto& [name, value] : byName) signedText += fmt::format("{0}={1}", name, value);
    return {{"mailru", UserId()}, {"signature", AuthSig()}, {"params", signedText}};
}

// ---- the portal's interface

engine::Task<Json> Moimir::callByCallbackAndParams(std::string functionName, Json::List parameters) {
    return AskPage("MMAPIWrapper.call", {std::move(functionName), Json::Array(std::move(parameters))});
}

engine::Task<Json> Moimir::callMailruByObjectMailruListenerAndCallback(
    std::string functionName, Json parameters, std::string event,
    std::function<bool(const std::string& status)> isLast) {
    // The action sets its captured copy while the coroutine awaits this one, so the copies have to
    // share one state.
    engine::Completion<Json> lastEvent;
    // Permanent, because a dialog may send several events to the same id. A disposable record
    // would go back to the pool after the first.
    Callback& callback = CallbackPool::instance()->GetCallback(CallbackType::PERMANENT);
    callback.action = On([lastEvent, isLast](const Json& answer, Callback& record) mutable {
        if (!isLast(TextOf(answer["status"]))) return;
        lastEvent.Set(answer);
        // The event's number reaches the record through CallbackPool::SetMailruEventId. If the
        // page has not sent it, there is nothing to remove by.
        if (record.mailruEventId) WebTools::Call("mailru.events.remove", {*record.mailruEventId});
        // Comes last because it drops the record's action, which is the one now running; captured
        // values must not be used after it.
        CallbackPool::releasePermanentCallback(record);
    });
    WebTools::Call("MMAPIWrapper.call_and_listen", {functionName, parameters, event, callback.id});
    co_return co_await lastEvent;
}

// ---- payments and invitations

SocialGoods Moimir::ReadGoods(const std::string& key, const Json& entry) const {
    // Here an entry is an object with its own id and price. The price is read as a whole number,
    // so turning the float back into an integer in ShowPayment loses nothing at ordinary sizes.
    const SocialPrice price{float(JsonPrefs(entry).ValueInt("price")), Novaru::Social::SocialCurrency::Mailik};
    return {TextOf(entry["id"]), Localizer::Instance->GetText(key), price};
}

void Moimir::ShowPayment(const std::string& itemId) {
    const SocialGoods* goods = FindGoods(itemId);
    // An unknown item leaves before the game is hidden. Otherwise no payment dialog would follow
    // whose closing brings the game back.
    if (!goods) return;
    LeaveFullScreen();
    WebTools::Call("MMAPIWrapper.game_hide");
    LogToConsole("ShowPayment " + goods->name);
    const Json payment = Json::Object({{"service_id", goods->id},
                                       {"service_name", goods->name},
                                       {"mailiki_price", std::int64_t(goods->price.Value)}});
    WebTools::Call("MMAPIWrapper.payment", {payment.ToText()});
}

void Moimir::PaymentCallback(const std::string& result) {
    LogToConsole("PaymentCallback " + result);
    // Saves the profile on success alone. The game is shown again elsewhere, in
    // PaymentDialogStatus, since the dialog can also close without a purchase.
    if (Parse(result)["status"] != Json("success")) return;
    _profileInfo->SaveToServer();
    // The binding is optional, so the pointer may be empty.
    if (_mailRuData) _mailRuData->OnSuccessPurchase();
}

void Moimir::PaymentDialogStatus(const std::string& event) {
    // Other states of the dialog are ignored, and the game stays hidden until "closed" arrives.
    if (Parse(event)["status"] != Json("closed")) return;
    WebTools::Call("MMAPIWrapper.game_show");
    NovaruSplashScreen::SetActiveWaitingIndicator(false);
}

void Moimir::InviteFriend() {
    LogToConsole("InviteFriend");
    LeaveFullScreen();
    WebTools::Call("MMAPIWrapper.game_hide");
    WebTools::Call("MMAPIWrapper.invite", {R"({"text": "Поиграй со мной в эту игру!!"})"});
}

void Moimir::FriendInvitationCallback(const std::string& result) {
    LogToConsole("FriendInvitationCallback " + result);
    const Json answer = Parse(result);
    // The two checks are independent: one event may close the dialog, carry the invitation's data,
    // or do both.
    if (answer["status"] == Json("closed")) WebTools::Call("MMAPIWrapper.game_show");
    if (answer.Has("data")) RewardInvitation(On(this, [this] { LogFuelIncrease(); }));
}

// ---- the stream

std::string Moimir::WithApplicationLink(const std::string& text) const {
    return WithLink(text, "mailru", TextOf(_appParams["app_id"]));
}

void Moimir::PostNewLevelToWall() {
    LeaveFullScreen();
    WebTools::Call("MMAPIWrapper.new_level", {_profileInfo->Level()});
}

void Moimir::PostAchievement(AchievementsIds::Id achievement, const std::string& text) {
    LeaveFullScreen();
    WebTools::Call("MMAPIWrapper.achievement_report", {engine::NameOf(achievement), WithApplicationLink(text)});
}

void Moimir::Post(std::string text, Picture picture, engine::Callback<bool> onResult) {
    // Goes on by itself after Post returns, so a failed upload shows up in the console and not in
    // onResult.
    PostToStream(std::move(text), std::move(picture));
    onResult(false);
}

engine::Flow Moimir::PostToStream(std::string text, Picture picture) {
    const auto address = co_await UploadImage(std::move(picture));
    // Full screen is left after the upload and before the portal's dialog opens.
    LeaveFullScreen();
    if (!address) co_return LogToConsole(address.error());
    const Json post =
        Json::Object({{"title", "Quellstar"}, {"text", WithApplicationLink(text)}, {"img_url", *address}});
    // The "opened" event merely announces the dialog, so it is passed over; the next event with
    // another status ends the wait.
    co_await callMailruByObjectMailruListenerAndCallback("mailru.common.stream.post", post,
                                                         "mailru.common.events.streamPublish",
                                                         [](const std::string& status) { return status != "opened"; });
}

engine::Task<std::expected<std::string, std::string>> Moimir::UploadImage(Picture picture) {
    // Lives across all the waits below, until whichever co_return ends the coroutine.
    const Waiting waiting;
    // The picture travels in three stages: to the game's upload path, which answers with a url;
    // from that url into the player's album, which yields a photo id; and then a query by that id
    // for the address the post can use.
    const Uploaded uploaded = co_await Upload("/upload/screenshot", "", std::move(picture));
    if (!uploaded.error.empty()) co_return std::unexpected("/upload/screenshot failed? result - " + uploaded.error);
    const std::string url = TextOf(uploaded.answer["url"]);
    if (url.empty()) co_return std::unexpected("Empty img_url");

    // Two states end this dialog: "uploadSuccess" carries the photo's "pid", while "closed" means
    // there is no photo to ask for and becomes an error below.
    const Json event = co_await callMailruByObjectMailruListenerAndCallback(
        "mailru.common.photos.upload", Json::Object({{"url", url}, {"aid", ALBUM}}), "mailru.common.events.upload",
        [](const std::string& status) { return status == "uploadSuccess" || status == "closed"; });
    if (event["status"] == Json("closed")) co_return std::unexpected("Confirmation dialog closed by user");

    const Json photos = co_await callByCallbackAndParams("mailru.common.photos.get", {ALBUM, event["pid"]});
    LogToConsole(photos.ToText());
    const std::string address = TextOf(photos[0uz]["src"]);
    if (address.empty()) co_return std::unexpected("img_url on mailru server is empty");
    co_return address;
}
