/*
 * Connects the game to Odnoklassniki through the page's OKAPIWrapper functions. Init requests the
 * application's parameters and the current user, waits until both callbacks have come, then loads
 * the friends and finishes the login. Other questions to the portal go through
 * callByCallbackAndParams, which also turns the page's text answers into Json. Payments report
 * back to JSMethodCallback and invitations to FriendInviteCallback, and both act on success alone.
 * A post uploads its picture first and hands the resulting token to the page.
 */
#include "game/features/social/web/Odnoklassniki.h"

#include "game/common/data/JsonPrefs.h"
#include "game/common/identity/AchievementsIds.h"
#include "game/common/localization/Localizer.h"
#include "game/features/loading/Waiting.h"
#include "game/features/social/ok/OdnoklassnikiSettings.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/ServiceOptions.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/profile/SocialAction.h"

using engine::Json;
using engine::On;
using Novaru::Social::SocialAction;
using Novaru::Social::SocialCurrency;

COMPONENT(Odnoklassniki);

namespace {

constexpr const char* PHOTO_PERMISSION = "PHOTO_CONTENT";

/// The page may put an object between quotes without escaping it.
std::string WithoutQuotesAroundObjects(const std::string& text) {
    std::string cleaned;
    // Drops a quote that stands before { or after }. Thus {"data":"{"a":1}"} becomes
    // {"data":{"a":1}}, while the quotes around data and a stay. For the last character, text[at +
    // 1] reads the terminating null, which std::string allows.
    for (std::size_t at = 0; at < text.size(); ++at)
        if (text[at] != '"' || (text[at + 1] != '{' && (at == 0 || text[at - 1] != '}'))) cleaned += text[at];
    return cleaned;
}

}  // namespace

void Odnoklassniki::OnWake() {
    OdnoklassnikiWebplayerAPI::OnWake();
    // The page calls these by text, so the names must match those passed in Init and InviteFriend.
    Expose("GetAppParametersCallback", On<&Odnoklassniki::GetAppParametersCallback>(this));
    Expose("GetProfileInfoCallback", On<&Odnoklassniki::GetProfileInfoCallback>(this));
    Expose("FriendInviteCallback", On<&Odnoklassniki::FriendInviteCallback>(this));
}

std::optional<SocialNetworkInfo> Odnoklassniki::SocialNetworkInfo() const {
    return {{Platform(), "Одноклассники", "linkPanelok"}};
}

engine::Task<Json> Odnoklassniki::callByCallbackAndParams(Parameters parameters) {
    const Json answer = co_await WebTools::Ask("OKAPIWrapper.call", {StringDictionaryToJSON(parameters)});
    // The page answers either with a ready value or with Json in a string; the string has to be
    // parsed here.
    if (!answer.IsString()) co_return answer;
    const Json parsed = Parse(answer.AsString());
    // Cleaning is a second attempt, made when the text does not parse as it is. Applied to valid
    // text it could do damage: {"a":"{x}"} would lose the quotes around its value.
    co_return parsed.IsNull() ? Parse(WithoutQuotesAroundObjects(answer.AsString())) : parsed;
}

// ---- the user

engine::Flow Odnoklassniki::Init() {
    WebTools::Call("OKAPIWrapper.get_app_params", {Name(), "GetAppParametersCallback"});
    CallApiMethod({{"method", "users.getCurrentUser"}}, Name(), "GetProfileInfoCallback");
    // Either callback may come first, so the wait is for both flags. If it ends without them, the
    // login fails and the friends are not requested.
    if (!co_await Arrives([this] { return _areAppParametersLoaded && _isProfileLoaded; })) co_return FailLogin();
    const Json friends = co_await callByCallbackAndParams({{"method", "friends.getAppUsers"}});
    SetFriends(friends["data"]["uids"]);
    FinishLogin(TextOf(_profile["first_name"]), TextOf(_profile["last_name"]));
}

void Odnoklassniki::GetAppParametersCallback(const std::string& parameters) {
    LogToConsole("App parameters string: " + parameters);
    _appParams = Parse(parameters);
    LogToConsole("App parameters dictionary: ");
    for (const auto& [key, value] : _appParams.Members()) LogToConsole(key + ": " + TextOf(value));
    // Raised after the parameters are stored, because Init may go on as soon as both flags are
    // set.
    _areAppParametersLoaded = true;
}

void Odnoklassniki::GetProfileInfoCallback(const std::string& param) {
    LogToConsole(param);
    _profile = Parse(param);
    _isProfileLoaded = true;
}

ISocialService::AuthParams Odnoklassniki::GetAuthParams() const {
    return {{"odnoklassniki", UserId()}, {"session_key", SessionKey()}, {"signature", AuthSig()}};
}

engine::Flow Odnoklassniki::GetUserInfo(std::vector<std::string> uids, std::vector<std::string> fields,
                                        engine::Callback<const Json&, bool> finishCallback) {
    // The page takes lists as one text: the uids 1 and 2 are sent as "1,2".
    const Json answer = co_await callByCallbackAndParams({{"method", "users.getInfo"},
                                                          {"uids", fmt::format("{}", fmt::join(uids, ","))},
                                                          {"fields", fmt::format("{}", fmt::join(fields, ","))}});
    LogToConsole("callByCallbackAndParams " + answer.ToText());
    // With a status other than "ok" the error is logged and finishCallback is not called.
    if (answer["status"] != Json("ok")) co_return LogToConsole("GetUserInfo error: " + TextOf(answer["error"]));
    for (const Json& user : answer["data"].Items()) LogToConsole(user.ToText());
    finishCallback(answer["data"], true);
}

// ---- payments and invitations

SocialGoods Odnoklassniki::ReadGoods(const std::string& key, const Json& entry) const {
    // Here an entry is the bare price and its key doubles as the goods' id. It is wrapped in an
    // object because JsonPrefs reads values by key.
    const int price = JsonPrefs(Json::Object({{"price", entry}})).ValueInt("price");
    return {key, Localizer::Instance->GetText(key), {float(price), SocialCurrency::Ok}};
}

std::optional<SocialPrice> Odnoklassniki::GetPriceById(const std::string& itemId) const {
    if (const SocialGoods* goods = FindGoods(itemId)) return goods->price;
    engine::LogError("Error. Odnoklassniki.GetPriceById Not found item_id={} Return SocialPrice = 0", itemId);
    // An unknown item yields a price of 0 rather than no price, so callers cannot tell the two
    // apart by has_value().
    return SocialPrice{0, SocialCurrency::Ok};
}

void Odnoklassniki::ShowPayment(const std::string& itemId) {
    const SocialGoods* goods = FindGoods(itemId);
    // An unknown item is logged and no payment window is opened.
    if (!goods)
        return engine::LogError("Error. Odnoklassniki.ShowPayment Not found item_id={} Skip SshowPayment", itemId);
    JSshowPayment(goods->name, "", goods->id, engine::ToInt<int>(double(goods->price.Value)), {}, {}, "ok", "true");
    NovaruSplashScreen::SetActiveWaitingIndicator(false);
}

void Odnoklassniki::JSMethodCallback(const std::string& param) {
    LogToConsole(param);
    const Json answer = Parse(param);
    // Answers to other methods may arrive here as well. A payment is followed by a save when its
    // result is "ok".
    if (answer["method"] != Json("showPayment")) return;
    LogToConsole("Payment response received");
    if (answer["result"] == Json("ok")) _profileInfo->SaveToServer();
}

void Odnoklassniki::InviteFriend() {
    LeaveFullScreen();
    WebTools::Call("inviteFriend", {Name(), "FriendInviteCallback", Localizer::Instance->GetText("textVkInvitation")});
}

void Odnoklassniki::FriendInviteCallback(const std::string& parameters) {
    LogToConsole(parameters);
    const std::string result = TextOf(Parse(parameters)["result"]);
    // A missing result is treated like a cancelled one, so neither is rewarded.
    if (result.empty() || result == "cancel") return LogToConsole("Error while friends invite");
    RewardInvitation(On(this, [this] { LogFuelIncrease(); }));
}

// ---- what the player has done for the game

engine::Flow Odnoklassniki::CheckActivity() {
    using enum SocialAction;
    // The portal is asked only if the profile does not record the joining yet, as || skips the
    // request otherwise.
    const bool hasJoined = HasDone(joined) || co_await CheckGroupMembership();
    // Reports a membership that the portal has just confirmed and the profile lacks, so a later
    // check does not report it twice.
    if (hasJoined && !HasDone(joined)) SocialSettings::Instance->ReportSocialActivity(joined);
    // Shows hasJoined and not the profile's record, so a membership found just now counts at once.
    ShowActivity(Json::Object({{"shared", HasDone(shared)}, {"invited", HasDone(invited)}, {"joined", hasJoined}}));
}

engine::Task<bool> Odnoklassniki::CheckGroupMembership() {
    const Json answer = co_await callByCallbackAndParams({{"method", "group.getUserGroupsByIds"},
                                                          {"uids", UserId()},
                                                          {"group_id", TextOf(_gameData->social.socialGroups["ok"])}});
    // An answer without a status string is judged as "UNKNOWN".
    co_return OdnoklassnikiSettings::IsMember(answer["data"][0uz]["status"].StringOr("UNKNOWN"));
}

// ---- the wall

std::string Odnoklassniki::WithGameLink(const std::string& text) const {
    // The link names the game without its flags, so variants that differ in flags alone share one
    // link.
    return WithLink(text, "ok", engine::NameOf(GameData::ClearGameFlags(GameData::CurrentGame())));
}

void Odnoklassniki::PostNewLevelToWall() {
    LeaveFullScreen();
    WebTools::Call("OKAPIWrapper.new_level", {_profileInfo->Level()});
}

void Odnoklassniki::PostAchievement(AchievementsIds::Id achievement, const std::string& text) {
    LeaveFullScreen();
    WebTools::Call("OKAPIWrapper.achievement_report", {engine::NameOf(achievement), WithGameLink(text)});
}

void Odnoklassniki::Post(std::string text, Picture picture, engine::Callback<bool> onResult) {
    // Starts the check without waiting for it; the upload below does not depend on its outcome.
    CheckPhotoPermission();
    PostWithPicture(std::move(text), std::move(picture));
    // Reports false at once, as the post is completed later in the page and its outcome does not
    // come back here.
    onResult(false);
}

engine::Flow Odnoklassniki::CheckPhotoPermission() {
    const Json answer =
        co_await callByCallbackAndParams({{"method", "users.hasAppPermission"}, {"ext_perm", PHOTO_PERMISSION}});
    // Asks for the permission when the portal says it is not granted. A null answer tells nothing
    // either way, so no dialog is opened.
    if (!answer.IsNull() && !JsonPrefs(answer).ValueBool("data")) JSshowPermissions({PHOTO_PERMISSION});
}

engine::Flow Odnoklassniki::PostWithPicture(std::string text, Picture picture) {
    const std::string token = co_await UploadImage(std::move(picture));
    // An empty token means that no upload address was given or that the answer listed no photo.
    // The player then stays in full screen.
    if (token.empty()) co_return LogToConsole("Error uploading photo");
    LeaveFullScreen();
    WebTools::Call("OKAPIWrapper.post", {WithGameLink(text), token});
}

engine::Task<std::string> Odnoklassniki::UploadImage(Picture picture) {
    // Lives through both requests, until whichever co_return ends the coroutine.
    const Waiting waiting;
    // The portal first names the address to upload to. The game's own upload path receives that
    // address together with the picture.
    const Json server = co_await callByCallbackAndParams({{"method", "photosV2.getUploadUrl"}, {"aid", "other"}});
    const std::string uploadUrl = TextOf(server["data"]["upload_url"]);
    if (uploadUrl.empty()) co_return "";
    const Uploaded uploaded = co_await Upload("/upload/ok/wall", uploadUrl, std::move(picture));
    std::string token;
    // The photos are keyed by ids not known beforehand, hence the loop. One picture is sent, so
    // one token is expected; with several entries the last would count.
    for (const auto& [id, photo] : uploaded.answer["photos"].Members()) token = TextOf(photo["token"]);
    co_return token;
}
