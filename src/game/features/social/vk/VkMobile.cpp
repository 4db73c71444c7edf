/*
 * Runs the VK login, friend lists, group membership and wall posts of the phone game. Control
 * comes back through VK's events: OnStart subscribes and then initialises, a login event starts
 * the Init routine, and Init fills the friend and group lists before it builds _player and raises
 * LoginSucceed. Joining, membership checks and wall posts are coroutines of their own around a VK
 * request. The running Init is kept in _login, so that a new login or a logout can stop it
 * halfway.
 */
#include "game/features/social/vk/VkMobile.h"

#include "game/common/identity/AchievementsIds.h"
#include "game/common/identity/SocialSettings.h"
#include "game/common/localization/Localizer.h"
#include "game/common/logging/Log.h"
#include "game/common/logging/Secrets.h"
#include "game/features/social/session/SocialNetworkGroup.h"
#include "game/features/social/vk/VK.h"
#include "game/features/social/vk/VKLoadImageToWall.h"
#include "game/features/social/vk/VKRequests.h"
#include "game/features/social/vk/VKSettings.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/ServiceOptions.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/profile/SocialAction.h"
#include "game/ui/pages/GUIPager.h"

using namespace Novaru::Social;
using engine::Flow;
using engine::On;
using engine::PartOfWait;
using engine::Task;
using Novaru::Core::Analysis::Log;
using NV::VK::VK;

COMPONENT(VkMobile);

static constexpr int FRIENDS_TO_INVITE = 500;

void VkMobile::OnStart() {
    // Subscribing comes before VK::Init, as an event raised during the initialisation would
    // otherwise find no listener.
    SubscribeToSdkEvents();
    VK::Init();
    InitializationFinished.Raise(*this, SocialInitializationState::Success);
}

void VkMobile::SubscribeToSdkEvents() {
    VK::OnLogin->Add(On<&VkMobile::OnLogin>(this));
    VK::OnFailLogin->Add(On(this, [this] {
        if (!VK::IsLoggedIn()) OnLogout();  // cancelling a second dialog keeps the first login
    }));
    VK::OnLogout->Add(On<&VkMobile::OnLogout>(this));
    VK::OnTokenExpired->Add(On<&VkMobile::OnTokenExpired>(this));
    VK::OnInviteWindowShow->Add(On<&VkMobile::OpenInvitePage>(this));
}

bool VkMobile::IsLoggedIn() const { return VK::IsLoggedIn(); }

bool VkMobile::IsInitialized() const { return VK::IsInitialized(); }

std::optional<SocialNetworkInfo> VkMobile::SocialNetworkInfo() const {
    // The leading :: is needed: inside the class the plain name means this method, not the struct.
    return ::SocialNetworkInfo{Platform(), "ВКонтакте", "linkPanelvk"};
}

std::string VkMobile::GetPriceStringById(const std::string& itemId) const { return _localizer->GetText(itemId); }

// ---- login and logout

void VkMobile::Login() {
    using enum VKScope;
    // FRIENDS serves the two friend lists, GROUPS the membership calls, WALL and PHOTOS the posts.
    // The outcome comes back through the events wired up in SubscribeToSdkEvents.
    VK::Login({WALL, GROUPS, FRIENDS, PHOTOS, OFFLINE});
}

void VkMobile::Logout() { VK::Logout(); }

void VkMobile::OnLogin() {
    // A login event may come while an earlier Init still waits for a reply. Without the stop, both
    // would fill the same lists and raise LoginSucceed.
    _login.Stop();
    // VK::Me() must hold the user by the time OnLogin is raised.
    _login = Init(*VK::Me());
}

void VkMobile::OnLogout() {
    // Stops a login that is still loading, so that LoginSucceed cannot follow LogoutSucceed.
    _login.Stop();
    LogoutSucceed.Raise();
}

void VkMobile::OnTokenExpired() {
    Log::Error("OnTokenExpired. Try login");
    Login();
}

/// A step that fails leaves its list as it is, and the login goes on.
engine::Routine VkMobile::Init(VKUser me) {
    // Stores the new owner and compares the old one in a single step. With user 5 logged in
    // before, a login of 5 keeps both lists, while a login of 8 empties them so that the friends
    // of 5 do not show up for 8.
    if (std::exchange(_ownerOfLists, me.ID) != me.ID) {
        _friendsAppUsers.clear();
        FriendsToInvite->clear();
    }
    // The steps run one after another and all before LoginSucceed, whose listeners may read the
    // lists at once. The user is copied into this step because the lines below still need it.
    co_await GetFriendsAppUsers(me);
    co_await GetFriendForInviteList();
    co_await GetGroupsInfo();
    _player.emplace().Social =
        NV::Models::Social{Platform(), std::to_string(me.ID), me.FirstName, me.LastName, me.AvatarURL.value_or("")};
    LoginSucceed.Raise(*this);
}

/// The list may hold the same friends already, from an earlier login of this user.
static void AddUnknown(VKUsers& list, const VKUsers& users) {
    // Appends the users whose ID is new: {1, 2} with {2, 3} becomes {1, 2, 3}. An entry already
    // listed keeps its old name and picture. The list is scanned once per user, so the cost grows
    // with the product of both sizes.
    for (const VKUser& user : users)
        if (std::ranges::count(list, user.ID, &VKUser::ID) == 0) list.push_back(user);
}

Task<> VkMobile::GetFriendsAppUsers(VKUser me, PartOfWait) {
    VKRequestGetFriends request;
    co_await request.Yield();
    // Without a response the user's own entry is not added either.
    if (!request.Response) co_return;
    AddUnknown(_friendsAppUsers, *request.Response);
    AddUnknown(_friendsAppUsers, {std::move(me)});
}

Task<> VkMobile::GetFriendForInviteList(PartOfWait) {
    VKRequestGetFriends request;
    request.SetCount(FRIENDS_TO_INVITE);
    request.RequestType = VKRequestGetFriends::Type::invite;
    request.AddField(VKUserField::photo_50);
    co_await request.Yield();
    if (request.Response) AddUnknown(*FriendsToInvite, *request.Response);
}

Task<> VkMobile::GetGroupsInfo(PartOfWait) {
    VKRequestGroupsGetByID request;
    request.AddGroupID(std::to_string(VKSettings::GroupID())).AddGroupID(VKSettings::OfficialGroupID());
    co_await request.Yield();
    Groups groups;
    for (const VKGroup& group : request.Result.value_or(std::vector<VKGroup>())) {
        const SocialNetworkGroupInfo info{std::to_string(group.ID), group.Name, "vk",
                                          VKSettings::SiteAddress() + "/" + group.ScreenName};
        groups.push_back(std::make_shared<SocialNetworkGroup>(info, group.IsMember, *this));
    }
    // Swapped in whole once every group is built. A request without a result gives an empty list,
    // whereas nullopt lasts until the first login gets this far.
    _allSocialGroups = std::move(groups);
}

// ---- friends and groups

void VkMobile::InviteFriend() { VK::ShowInviteWindow(); }

// InviteFriend leads here by way of VK's invite event, not by a direct call.
void VkMobile::OpenInvitePage() {
    OnInviteListRequested->Raise();
    GUIPager::SetActivePage("VkFriendInvitation", {.ShowBlackAlphaLayer = true});
}

// Before the first login this is an empty vector, not nullopt.
std::optional<std::vector<std::string>> VkMobile::GetFriendsAppUsersIds() const {
    std::vector<std::string> ids;
    ids.reserve(_friendsAppUsers.size());
    for (const VKUser& user : _friendsAppUsers) ids.push_back(std::to_string(user.ID));
    return ids;
}

// Takes the id by value, since the coroutine may outlive the string that JoinGroup was given by
// reference.
Flow VkMobile::Join(std::string groupId) {
    VKRequestGroupsJoin request;
    request.GroupID = engine::ParseInteger(groupId).value_or(0);
    // Without a token nothing is sent, so Result stays empty and the join ends in the error event.
    if (VK::Token()) co_await request.Yield();
    if (request.Result) GroupJoined.Raise(groupId);
    else GroupJoinErrorOccured.Raise();
}

Flow VkMobile::CheckMembership() {
    // Asks VK only for a logged-in user whose profile does not record the joining yet, so the
    // activity is not reported again.
    if (!VK::Me() || std::ranges::count(_profileInfo->socialActivity, SocialAction::joined) > 0) co_return;
    VKRequestGroupsIsMember request;
    request.GroupID = std::to_string(VKSettings::GroupID());
    request.UserID = VK::Me()->ID;
    co_await request.Yield();
    // A failed request counts as not being a member; the next UpdateSocialActivity asks again.
    if (request.Result.value_or(false)) SocialSettings::Instance->ReportSocialActivity(SocialAction::joined);
}

// ---- the wall

void VkMobile::Post(std::string text, std::shared_ptr<const ui::Image> picture, engine::Callback<bool> onResult) {
    const auto upload = std::make_shared<VKLoadImageToWall>();
    upload->Image = std::move(picture);
    upload->AlbumID = VK::Me() ? VK::Me()->ID : 0;
    // The picture is uploaded first, and its photo record is what PostToWall attaches. The text
    // and onResult are copied into the handlers, which run after Post has returned.
    upload->OnSuccess.Add(
        On(this, [this, text, onResult](const VKPhoto& photo) { PostToWall(text, photo, onResult); }));
    upload->OnFailed.Add(On(this, [onResult](const std::string& failure) {
        Log::Error(ExcerptWithoutSecrets(failure));
        onResult(false);
    }));
    upload->Execute();
}

Flow VkMobile::PostToWall(std::string text, VKPhoto photo, engine::Callback<bool> onResult) {
    VKRequestWallPost request;
    request.Message = std::move(text);
    request.AddPhoto(photo.OwnerID, photo.ID);
    request.AddURL(fmt::format("{}/app{}", VKSettings::SiteAddress(), VKSettings::AppID()));
    co_await request.Yield();
    onResult(request.Result.has_value());
    if (!request.Result) Log::Error("Wall.post failed. " + ExcerptWithoutSecrets(request.Failure()));
}

void VkMobile::PostNewLevelToWall() {
    const int level = _profileInfo->Level();
    // Levels count from 1 and pictures from 0, so level 3 takes entry 2. The level must be at
    // least 1, as 0 would wrap round to the largest std::size_t.
    PostStoredPicture(_localizer->GetText("textNewLevel", level),
                      _gameData->social.vkImagesLevels[std::size_t(level - 1)]);
}

void VkMobile::PostAchievement(AchievementsIds::Id achievement, const std::string& text) {
    PostStoredPicture(text, _gameData->social.vkImagesAchievements[engine::NameOf(achievement)]);
}

// Posts a picture that VK already holds, named by a reference in the game's options, so no upload
// is needed. A null reference means no post at all.
Flow VkMobile::PostStoredPicture(std::string text, engine::Json reference) {
    if (reference.IsNull()) co_return engine::LogInfo("The options name no VK picture for this post");
    VKRequestWallPost request;
    request.Message = std::move(text);
    request.AddPhoto(NV::VK::TextOf(reference));
    co_await request.Yield();
}
