/*
 * Shows the name and avatar of a network's logged-in user; without a login the view keeps its
 * earlier content.
 */
#include "game/features/hangar/socials/SocialUserInfoView.h"

#include "engine/interface/TextMesh.h"
#include "game/common/identity/ISocialService.h"
#include "game/features/social/Avatar.h"
#include "game/ui/sizing/ForeignNames.h"

COMPONENT(SocialUserInfoView, _avatar, _nameLabel);

void SocialUserInfoView::Initialize(ISocialService& service) {
    _socialService = &service;
    if (service.IsLoggedIn()) SetupView();
}

void SocialUserInfoView::SetupView() {
    const auto player = _socialService->Player();
    // Both the player and their social data can be absent even after a login; the label and avatar
    // then stay unchanged.
    if (!player || !player->Social) return;
    _nameLabel->SetText(
        ForeignNames::ForMessage(fmt::format("{0} {1}", player->Social->FirstName, player->Social->LastName)));
    _avatar->Init(*player);
    _avatar->Download();
}
