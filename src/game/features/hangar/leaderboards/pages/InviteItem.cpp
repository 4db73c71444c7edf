#include "game/features/hangar/leaderboards/pages/InviteItem.h"

#include "game/common/identity/SocialSettings.h"
#include "game/common/scene/MiscTools.h"
#include "game/features/hangar/leaderboards/pages/ScoresPagePlayers.h"
#include "game/state/profile/ProfileInfo.h"

COMPONENT(InviteItem, _platformLogo, _bonusValue, _bonusObjects, InviteClicked);

namespace {
std::string_view LogoOf(Novaru::Social::SocialPlatform platform) {
    using enum Novaru::Social::SocialPlatform;
    switch (platform) {
        case Undefined: return "social";
        case Vkontakte: return "linkPanelvk";
        case Odnoklassniki: return "linkPanelok";
        case Mail: return "linkPanelmail";
        default: return "";
    }
}
}  // namespace

void InviteItem::OnEnabled() {
    ShowLogo();
    WhileEnabled(SocialSettings::OnLastInviteChanged->Add(engine::On<&InviteItem::LastFriendInviteChanged>(this)));
    _bonusValue->SetText(fmt::format("+{}", _profileInfo->MaxFuel()));
    LastFriendInviteChanged();
}

/// A network without a logo keeps the template's icon.
void InviteItem::ShowLogo() {
    const std::string_view name = LogoOf(ScoresPagePlayers::GetSocialPlatform());
    if (const auto logo = name.empty() ? nullptr : ui::Image::Named(name)) _platformLogo->SetImage(logo);
}

void InviteItem::LastFriendInviteChanged() {
    MiscTools::SetObjectsActivity(_bonusObjects, SocialSettings::Instance->IsBonusForInviteAvailable());
}

void InviteItem::InviteClicked() { SocialSettings::GetSocialService().InviteFriend(); }
