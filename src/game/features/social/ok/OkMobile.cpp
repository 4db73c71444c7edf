#include "game/features/social/ok/OkMobile.h"

#include "engine/data/JsonText.h"
#include "engine/text/DateTime.h"
#include "game/common/identity/AchievementsIds.h"
#include "game/common/identity/SocialSettings.h"
#include "game/common/localization/Localizer.h"
#include "game/common/logging/Secrets.h"
#include "game/features/hangar/bank/IapManager.h"
#include "game/features/hangar/bank/purchases/IapPayment.h"
#include "game/features/social/ok/OdnoklassnikiSettings.h"
#include "game/features/social/session/SocialNetworkGroup.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/ServiceOptions.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/profile/SocialAction.h"
#include "game/state/project/ProjectData.h"
#include "platform/Browser.h"

using namespace engine;
using namespace Novaru::Social;
using Novaru::ProjectLayer::ProjectData;
using Novaru::SubCore::Iap::IapPayment;

COMPONENT(OkMobile);

namespace {

bool TellsOfMembership(const Json& answer) {
    return OdnoklassnikiSettings::IsMember(answer[0]["status"].StringOr("UNKNOWN"));
}

/// The receipt's "json" is an object or the text of one. A store whose receipts have none names the order itself.
std::string OrderIdOf(const IapPayment& payment) {
    const Json order = Json::Parse(payment.Receipt)["json"];
    if (order.IsNull()) return payment.Product.transactionID;
    return TextOf((order.IsString() ? Json::Parse(order.AsString()) : order)["orderId"]);
}

/// OK's statistics count local time from 1 January of the year 1.
std::int64_t MillisecondsSinceYearOne() {
    using namespace std::chrono;
    return duration_cast<milliseconds>(ToLocal(Now()) - local_days(year(1) / January / 1)).count();
}

}  // namespace

void OkMobile::OnStart() {
    Scenes::Current().onLoaded.Add(On<&OkMobile::FollowPurchases>(this));
    InitializeKit();
}

std::optional<SocialNetworkInfo> OkMobile::SocialNetworkInfo() const {
    return ::SocialNetworkInfo{Platform(), "Одноклассники", "linkPanelok"};
}

std::string OkMobile::GetPriceStringById(const std::string& itemId) const { return _localizer->GetText(itemId); }

Task<Json> OkMobile::Ask(std::string method, WebForm parameters, PartOfWait) {
    const HttpResponse response = co_await _kit->Api(std::move(method), std::move(parameters));
    co_return response.IsSuccess() ? Json::TryParse(response.body).value_or(Json()) : Json();
}

// ---- login and logout

Flow OkMobile::InitializeKit() {
    using enum SocialInitializationState;
    const bool isReady = co_await _kit->Init();
    if (isReady && _kit->IsLoggedIn()) StartLogin();
    else InitializationFinished.Raise(*this, isReady ? Success : Error);
}

Flow OkMobile::Authorize() {
    if (co_await _kit->Authorize()) StartLogin();
}

void OkMobile::StartLogin() {
    _login.Stop();
    _hasLoginFailed = _isRenewalRefused = false;
    _login = LogIn();
}

/// A failure leaves the kit's login alone: the network may be back at the next start.
Routine OkMobile::LogIn() {
    RefreshTokenIfExpired();
    co_await Until([this] { return !_isTokenRefreshing; });
    const std::optional<platform::OkUser> me = co_await _kit->GetCurrentUser();
    if (!me) {
        _hasLoginFailed = true;
        InitializationFinished.Raise(*this, SocialInitializationState::Success);
        co_return LoginFail.Raise();
    }
    if (std::exchange(_me, *me).uid != me->uid) {
        _friendsAppUsers.clear();
        _allSocialGroups.clear();
    }

    _hasValuableAccessPermission = co_await HasPermission("VALUABLE_ACCESS");
    co_await HasPermission("PHOTO_CONTENT");
    if (_hasValuableAccessPermission) {
        co_await LoadFriends();
        co_await LoadGroup();
    }
    _player.emplace().Social = NV::Models::Social{Platform(), _me.uid, _me.firstName, _me.lastName, _me.pictureAddress};
    InitializationFinished.Raise(*this, SocialInitializationState::Success);
    LoginSucceed.Raise(*this);
    ReportLaunch();
    FollowPurchases();
}

Task<bool> OkMobile::HasPermission(std::string permission, PartOfWait) {
    const Json answer = co_await Ask("users.hasAppPermission", {{"ext_perm", permission}});
    co_return answer.BoolOr(false);
}

void OkMobile::Logout() {
    _login.Stop();
    _kit->Logout();
    LogoutSucceed.Raise();
}

void OkMobile::OnFrame() {
    _currentTime += Time().delta;
    if (_currentTime <= REFRESH_INTERVAL) return;
    _currentTime = 0;
    if (IsLoggedIn()) RefreshTokenIfExpired();
}

Flow OkMobile::RefreshTokenIfExpired() {
    if (_isTokenRefreshing || _isRenewalRefused) co_return;
    if (!_kit->IsInitialized() || _kit->AccessTokenExpiresAt() >= Now()) co_return;
    _isTokenRefreshing = true;
    const bool canRefresh = _kit->IsRefreshTokenValid();
    const bool isFresh = co_await (canRefresh ? _kit->RefreshAccessToken() : _kit->RefreshOAuth());
    LogInfo("{} success:{}", canRefresh ? "RefreshAccessToken" : "RefreshOAuth", isFresh ? "True" : "False");
    _isRenewalRefused = !canRefresh && !isFresh;
    _isTokenRefreshing = false;
}

// ---- friends and the group

Task<> OkMobile::LoadFriends(PartOfWait) {
    co_await Ask("friends.get", {});
    const Json answer = co_await Ask("friends.getAppUsers", {});
    if (!answer["uids"].IsArray()) co_return;
    _friendsAppUsers.clear();
    for (const Json& uid : answer["uids"].Items()) _friendsAppUsers.push_back(TextOf(uid));
}

Task<> OkMobile::LoadGroup(PartOfWait) {
    const std::string groupId = OdnoklassnikiSettings::GameGroupId();
    const Json groups = co_await Ask("group.getInfo", {{"uids", groupId}, {"fields", "uid,name,shortname"}});
    if (!groups[0].IsObject()) co_return;
    const SocialNetworkGroupInfo info{
        TextOf(groups[0]["uid"]), TextOf(groups[0]["name"]), "linkPanelok",
        OdnoklassnikiSettings::SiteAddress() + "/group/" + TextOf(groups[0]["shortname"])};
    const Json membership = co_await Ask("group.getUserGroupsByIds", {{"uids", _me.uid}, {"group_id", groupId}});
    _allSocialGroups = {std::make_shared<SocialNetworkGroup>(info, TellsOfMembership(membership), *this)};
}

void OkMobile::JoinGroup(const std::string& /*groupId*/) {
    _browser->Open(_kit->GroupPageAddress(OdnoklassnikiSettings::GameGroupId()));
}

Flow OkMobile::CheckMembership() {
    if (std::ranges::count(_profileInfo->socialActivity, SocialAction::joined) > 0) co_return;
    const WebForm parameters{{"group_id", TextOf(_gameData->social.socialGroups["ok"])}, {"uids", _me.uid}};
    const HttpResponse response = co_await _kit->Api("group.getUserGroupsByIds", parameters);
    LogInfo("group.getUserGroupsByIds response: {}", response.reason);
    if (TellsOfMembership(Json::TryParse(response.body).value_or(Json())))
        SocialSettings::Instance->ReportSocialActivity(SocialAction::joined);
}

// ---- the kit's dialogs

Flow OkMobile::ShieldGameDuring(Task<bool> dialog, Callback<bool> onResult) {
    const Ref<SceneObject> overlay = &Template("Common/OkDialogOverlay").CopyTo(Runtime::Current().services.Root());
    const bool isDone = co_await dialog;
    overlay->Destroy();
    onResult(isDone);
}

void OkMobile::InviteFriend() {
    if (_hasValuableAccessPermission) ShieldGameDuring(_kit->OpenInviteDialog(_localizer->GetText("textVkInvitation")));
}

void OkMobile::Post(std::string text, std::shared_ptr<const ui::Image> picture, Callback<bool> onResult) {
    if (!_hasValuableAccessPermission) return onResult(false);
    ShieldGameDuring(_kit->OpenPublishDialog({std::move(text), std::move(picture)}), std::move(onResult));
}

void OkMobile::PostNewLevelToWall() {
    const int level = _profileInfo->Level();
    PostStoredPicture(_localizer->GetText("textNewLevel", level), fmt::format("level/{}", level));
}

void OkMobile::PostAchievement(AchievementsIds::Id achievement, const std::string& text) {
    PostStoredPicture(text, fmt::format("achievements/{}", NameOf(achievement)));
}

void OkMobile::PostStoredPicture(const std::string& text, const std::string& photoId) {
    const platform::OkAppCard card{.text = text,
                                   .imageAddress = OdnoklassnikiSettings::BaseUrlForPostImages() + photoId + ".png",
                                   .imageMark = photoId,
                                   .imageTitle = std::string(NameOf(ProjectData::CurInterface())),
                                   .actionText = OdnoklassnikiSettings::SiteAddress() + "/game/" + _kit->AppId(),
                                   .actionMark = " "};
    ShieldGameDuring(_kit->OpenPublishDialog({text, card}));
}

// ---- OK's statistics

/// The purchase manager lasts for the run, so one subscription reports each purchase once.
void OkMobile::FollowPurchases() {
    if (_followsPurchases || !IsLoggedIn() || !ProjectData::IsHangarScene() || !IapManager::Instance) return;
    _followsPurchases = true;
    IapManager::Instance->OnPurchased.Add(On(this, [this](const IapPayment& payment) {
        if (IsLoggedIn()) ReportPurchase(payment);
    }));
}

Flow OkMobile::ReportPurchase(IapPayment payment) {
    try {
        const WebForm parameters{{"trx_id", OrderIdOf(payment)},
                                 {"amount", payment.Product.localizedPriceString},
                                 {"currency", payment.Product.isoCurrencyCode}};
        for (const auto& [name, value] : parameters.Fields()) LogInfo("{} = {}", name, value);
        const HttpResponse response = co_await _kit->Api("sdk.reportPayment", parameters);
        LogInfo("sdk.reportPayment response: {}", ExcerptWithoutSecrets(response.body));
    } catch (const JsonError& failure) {
        LogInfo("Exception thrown:{}", failure.what());
    }
}

Flow OkMobile::ReportLaunch() {
    const std::int64_t time = MillisecondsSinceYearOne();
    const Json launch =
        Json::Object({{"id", "launch"}, {"time", time}, {"type", "launch"}, {"data", Json::Array({true})}});
    const Json stats =
        Json::Object({{"time", time}, {"version", GameData::GetBundleVersion()}, {"stats", Json::Array({launch})}});
    co_await Ask("sdk.reportStats", {{"stats", stats.ToText()}});
}
