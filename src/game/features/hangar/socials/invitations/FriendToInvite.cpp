#include "game/features/hangar/socials/invitations/FriendToInvite.h"

#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "game/common/identity/SocialSettings.h"
#include "game/features/social/Avatar.h"
#include "game/features/social/vk/VKRequests.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/ui/messagebox/Inform.h"
#include "game/ui/sizing/ForeignNames.h"
#include "platform/Browser.h"

using namespace Novaru::MessageBox;

COMPONENT(FriendToInvite, _name, _avatar, _icon, Invite);

namespace {

/// VK's error codes.
constexpr int FLOOD_CONTROL = 9, ACCESS_DENIED = 15, VALIDATION_REQUIRED = 17;

}  // namespace

void FriendToInvite::Init(const VKUser& user) {
    _friendId = user.ID;
    _avatar->Init({.Social = NV::Models::Social{Novaru::Social::SocialPlatform::Vkontakte, std::to_string(user.ID)}});
    _avatar->DownloadAvatar();
    _name->SetText(ForeignNames::ForMessage(fmt::format("{0} {1}", user.FirstName, user.LastName)));
}

engine::Flow FriendToInvite::Invite() {
    VKRequestSendInvite request;
    request.InviteUserID = _friendId;
    co_await request.Yield();
    if (!request.Result) co_return OnInviteFailed(request.Failure());
    _icon->SetImage("confirm");
    GetFuelForInvite();
}

void FriendToInvite::OnInviteFailed(const std::string& answer) {
    const engine::Json error = engine::Json::TryParse(answer).value_or(engine::Json())["error"];
    const std::int64_t code = error["error_code"].IntegerOr(0);
    if (code == FLOOD_CONTROL) Inform("vkFloodControl");
    if (code == ACCESS_DENIED) Inform("vkInviteDisallowed");
    if (code != VALIDATION_REQUIRED) return;
    _browser->Open(error["redirect_uri"].StringOr(""));
    GetFuelForInvite();
}

void FriendToInvite::GetFuelForInvite() {
    if (SocialSettings::Instance->IsBonusForInviteAvailable())
        Novaru::Core::Network::ServerSystem::NetworkProcessorEx::EnqueueRequestFuelForInvite(*_networkProcessor, {});
}
