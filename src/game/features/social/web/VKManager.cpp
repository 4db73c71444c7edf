/*
 * Logs the player in with the variables of the page's address, then serves payments, invitations,
 * activity checks and wall posts through VK's API. Requests are coroutines that wait for the
 * page's answer, while the outcome of purchases and invitations comes back through the methods
 * exposed on waking. The address variables are decoded on waking, because the login and later
 * requests take their identifiers from them. The login also fills the application record and the
 * shared user data, which the group check and the avatar read afterwards.
 */
#include "game/features/social/web/VKManager.h"

#include "engine/text/Strings.h"
#include "game/common/data/JsonPrefs.h"
#include "game/common/identity/AchievementsIds.h"
#include "game/common/presentation/GameWindow.h"
#include "game/features/loading/NovaruSplashScreen.h"
#include "game/features/social/web/WebTools.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/ServiceOptions.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/profile/SocialAction.h"
#include "game/state/project/ProjectData.h"
#include "game/ui/pages/GUIPager.h"

using namespace Novaru::Social;
using engine::Json;
using engine::On;

COMPONENT(VKManager);
COMPONENT(VKWebGLPlayerAPI);

namespace {

// A name that is too long keeps 17 characters and gets three dots, which makes exactly 20 again.
constexpr std::size_t LONGEST_NAME = 20, CUT_NAME = 17;
constexpr int BOOKMARK_PERMISSION = 256;
constexpr std::size_t FRIENDS_OF_AN_INVITER = 3;

std::string WithoutBackslashes(std::string text) {
    std::erase(text, '\\');
    return text;
}

}  // namespace

// The prefix is as long as the whole name only if nothing was cut off. "Aleksandra Konstantinova"
// has 24 characters and becomes "Aleksandra Konsta...".
std::string VKData::FormatName() const {
    std::string name = FirstName + " " + LastName;
    if (engine::FirstCharacters(name, LONGEST_NAME).size() == name.size()) return name;
    return std::string(engine::FirstCharacters(name, CUT_NAME)) + "...";
}

void VKManager::OnWake() {
    WebSocialService::OnWake();
    Instance = this;
    // This has to happen before the login starts, since the user's and the application's
    // identifiers are looked up here.
    _urlVars = engine::WebForm::Decode(WebTools::GetUrlVars());
    Expose("GiveMoney", On<&VKManager::GiveMoney>(this));
    Expose("OnOrderCancelFail", On<&VKManager::OnOrderCancelFail>(this));
    Expose("FriendInviteCallback", On<&VKManager::FriendInviteCallback>(this));
    // Each loaded scene triggers a check whether the friends should be asked for again.
    engine::Scenes::Current().onLoaded.Add(On<&VKManager::OnSceneChanged>(this));
}

// ---- the user

std::string VKManager::UrlVar(std::string_view name) const {
    const auto value = _urlVars.Find(name);
    if (!value) engine::LogError("[VKManager] {} not found in url_vars!", name);
    return value.value_or("");
}

// Only a leading plain scheme is replaced, by cutting its seven characters. Any other text, an
// empty one included, is returned as it is.
std::string VKManager::AvatarUrl() const {
    constexpr std::string_view PLAIN = "http://";
    const std::string& photo = MyData->Photo;
    return photo.starts_with(PLAIN) ? "https://" + photo.substr(PLAIN.size()) : photo;
}

ISocialService::AuthParams VKManager::GetAuthParams() const {
    return {{"vkontakte", UserId()}, {"api_id", API_id()}, {"signature", AuthKey()}};
}

engine::Task<Json> VKManager::VKApiCall(std::string functionName, Json::Map parameters) {
    return AskPage("VKApiCall", {std::move(functionName), Json::Object(std::move(parameters))});
}

// The steps depend on each other: the application record and the user are required, and a null
// answer to either ends the login as failed. The friends are optional, so their failure does not
// stop it.
engine::Flow VKManager::Init() {
    if (!co_await GetAppInfo()) co_return FailLogin();
    const std::optional<VKData> user = co_await GetUserInfo();
    if (!user) co_return FailLogin();
    *MyData = *user;
    co_await GetFriendsList();
    // The shared user data must be filled by now, because finishing the login reads the avatar
    // from it.
    FinishLogin(user->FirstName, user->LastName);
}

engine::Task<bool> VKManager::GetAppInfo() {
    const Json answer = co_await VKApiCall("apps.get", {{"app_id", API_id()}});
    // The record is kept for its "author_group", which the group check needs. Only a null answer
    // counts as failure, not an answer without items.
    _appInfo = answer["response"]["items"][0uz];
    co_return !answer.IsNull();
}

engine::Task<std::optional<VKData>> VKManager::GetUserInfo() {
    const Json answer =
        co_await VKApiCall("users.get", {{"user_ids", UserId()}, {"fields", "first_name, photo, last_name"}});
    if (answer.IsNull()) co_return std::nullopt;
    const Json& user = answer["response"][0uz];
    co_return VKData{TextOf(user["uid"]), TextOf(user["first_name"]), TextOf(user["last_name"]), TextOf(user["photo"])};
}

engine::Task<> VKManager::GetFriendsList() {
    const Json answer = co_await VKApiCall("friends.getAppUsers", {});
    // After a failed request the previous list of friends stays in place.
    if (!answer.IsNull()) SetFriends(answer["response"]);
}

engine::Flow VKManager::OnSceneChanged() {
    if (Novaru::ProjectLayer::ProjectData::IsHangarScene()) co_await GetFriendsList();
}

// ---- payments and invitations

SocialGoods VKManager::ReadGoods(const std::string& key, const Json& entry) const {
    // The price list holds a bare value per item, so it is wrapped in an object to be read by name
    // through JsonPrefs. An entry of 5 under "gold" gives the goods "gold" for 5 votes.
    const int votes = JsonPrefs(Json::Object({{"price", entry}})).ValueInt("price");
    return {key, key, {float(votes), SocialCurrency::Vote}};
}

void VKManager::ShowPayment(const std::string& itemId) { WebTools::Call("BuyMoney", {itemId}); }

// Called by the page after a purchase: it takes away the waiting indicator and saves the profile
// to the server. A cancelled or failed order only takes away the indicator.
void VKManager::GiveMoney() {
    NovaruSplashScreen::SetActiveWaitingIndicator(false);
    _profileInfo->SaveToServer();
}

void VKManager::OnOrderCancelFail() { NovaruSplashScreen::SetActiveWaitingIndicator(false); }

void VKManager::InviteFriend() {
    GoWindow();
    WebTools::Call("ShowInvite");
}

void VKManager::FriendInviteCallback() {
    // The pager goes back only once the server has granted the reward, and only if a pager exists
    // at that time.
    RewardInvitation(On([] {
        if (GUIPager::HasInstance()) GUIPager::Back();
    }));
}

// ---- what the player has done for the game

engine::Flow VKManager::CheckActivity() {
    const auto report = [](SocialAction action, bool isDone) {
        if (isDone) SocialSettings::Instance->ReportSocialActivity(action);
        return isDone;
    };
    using enum SocialAction;
    const bool hasJoined = HasDone(joined) || report(joined, co_await CheckGroupMembership());
    const bool hasBookmarked =
        HasDone(bookmarked) || report(bookmarked, co_await CheckPermissions(BOOKMARK_PERMISSION));
    const bool hasInvited =
        HasDone(invited) || report(invited, co_await GetFriendsAppUsersCount() >= FRIENDS_OF_AN_INVITER);
    ShowActivity(Json::Object(
        {{"shared", HasDone(shared)}, {"invited", hasInvited}, {"joined", hasJoined}, {"bookmarked", hasBookmarked}}));
}

engine::Task<bool> VKManager::CheckGroupMembership() {
    const Json answer =
        co_await VKApiCall("groups.isMember", {{"user_id", UserId()}, {"group_id", _appInfo["author_group"]}});
    co_return JsonPrefs(answer).ValueBool("response");
}

engine::Task<bool> VKManager::CheckPermissions(int mask) {
    const Json answer = co_await VKApiCall("account.getAppPermissions", {});
    // All bits of the mask must be set. With mask 256, an answer of 257 passes and 255 does not.
    // The inner parentheses are needed, since == binds tighter than &.
    co_return (JsonPrefs(answer).ValueLong("response") & mask) == mask;
}

engine::Task<std::size_t> VKManager::GetFriendsAppUsersCount() {
    const Json answer = co_await VKApiCall("friends.getAppUsers", {});
    co_return answer["response"].Items().size();
}

// ---- the wall

void VKManager::PostNewLevelToWall() {
    const int level = _profileInfo->Level();
    // Levels count from 1 and the pictures from 0, so level 1 takes the first picture. The level
    // must therefore be at least 1.
    const Json& picture = _gameData->social.vkImagesLevels[std::size_t(level - 1)];
    if (picture.IsNull()) return engine::LogInfo("[VKManager] There is no picture for level {}", level);
    WebTools::Call("PostToWall", {std::to_string(level), picture});
}

void VKManager::PostAchievement(AchievementsIds::Id achievement, const std::string& text) {
    // Full screen is left before the picture is looked up, so the game ends up in a window even
    // when there is nothing to post.
    LeaveFullScreen();
    const std::string name(engine::NameOf(achievement));
    const Json& picture = _gameData->social.vkImagesAchievements[name];
    if (picture.IsNull()) return engine::LogInfo("[VKManager] There is no picture for {}", name);
    WebTools::Call("PostAchievementToWall", {picture, WithLink(text, "vk", API_id())});
}

void VKManager::Post(std::string text, Picture picture, engine::Callback<bool> onResult) {
    // The posting goes on by itself; its outcome is not passed to the caller.
    PostToWall(std::move(text), std::move(picture));
    onResult(false);
}

engine::Flow VKManager::PostToWall(std::string text, Picture picture) {
    const Json photo = co_await UploadImage(std::move(picture));
    // Every failed step of the upload yields something other than an object, so this one test
    // covers them all.
    if (!photo.IsObject()) co_return engine::LogWarning("Error uploading photo");
    LeaveFullScreen();
    // VK names an attachment by its type, owner and identifier: owner 5 and photo 42 give
    // "photo5_42".
    const std::string attachment = fmt::format("photo{}_{}", TextOf(photo["owner_id"]), TextOf(photo["id"]));
    co_await VKApiCall("wall.post", {{"message", WithLink(text, "vk", API_id())}, {"attachments", attachment}});
}

// Takes three steps, each needing the previous answer: ask VK for an upload address, send the
// picture there through the game's server, and have VK save the result. A missing address or photo
// ends the chain early with null.
engine::Task<Json> VKManager::UploadImage(Picture picture) {
    const Json server = co_await VKApiCall("photos.getWallUploadServer", {{"access_token", AccessToken()}});
    const std::string uploadUrl = WithoutBackslashes(TextOf(server["response"]["upload_url"]));
    if (uploadUrl.empty()) co_return Json();

    const Json upload = (co_await Upload("/upload/vk/wall", uploadUrl, std::move(picture))).answer;
    // The backslashes are removed before the photo's description goes back to VK; "server" and
    // "hash" are passed on unchanged.
    const std::string photo = WithoutBackslashes(TextOf(upload["photo"]));
    if (photo.empty()) co_return Json();

    const Json saved = co_await VKApiCall(
        "photos.saveWallPhoto",
        {{"server", upload["server"]}, {"photo", photo}, {"hash", upload["hash"]}, {"access_token", AccessToken()}});
    co_return saved["response"][0uz];
}
