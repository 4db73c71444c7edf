/*
 * Presents one social group and swaps its join button for a link button once the player is a
 * member. The shared pointer keeps the group alive for as long as the view holds it.
 */
#include "game/features/hangar/socials/SettingsSocialGroupItemView.h"

#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "game/features/social/session/SocialNetworkGroup.h"
#include "platform/Browser.h"

using engine::On;

COMPONENT(SettingsSocialGroupItemView, _joinGroupRoot, _linkGroupRoot, _nameLabels, _socialNetworkIcons,
          JoinGroupButtonClick, LinkButtonClick);

void SettingsSocialGroupItemView::Initialize(std::shared_ptr<SocialNetworkGroup> group) {
    _socialNetworkGroup = std::move(group);
    SetupInfo(_socialNetworkGroup->Info.PictureName);
}

void SettingsSocialGroupItemView::SetupInfo(std::string_view pictureName) {
    ShowMembership(_socialNetworkGroup->IsMember);
    for (const auto& label : _nameLabels) label->SetText(ui::WithoutCodes(_socialNetworkGroup->Info.Name));
    if (pictureName.empty()) return;
    // These two names are mapped to the panel's own sprites; any other name is used as it stands.
    if (pictureName == "vk") pictureName = "linkPanelvk";
    if (pictureName == "Facebook") pictureName = "linkPanelfb";
    for (const auto& icon : _socialNetworkIcons) icon->SetImage(pictureName);
}

void SettingsSocialGroupItemView::ShowMembership(bool isMember) {
    _joinGroupRoot->SetActive(!isMember);
    _linkGroupRoot->SetActive(isMember);
}

void SettingsSocialGroupItemView::JoinGroupButtonClick() {
    // Ending the earlier subscription first means that repeated clicks leave one handler on
    // Joined, not one for each click.
    _joining.End();
    _joining = _socialNetworkGroup->Joined.Add(On<&SettingsSocialGroupItemView::SocialNetworkGroupJoined>(this));
    _socialNetworkGroup->Join();
}

void SettingsSocialGroupItemView::SocialNetworkGroupJoined() {
    _joining.End();
    // The view switches on the group's event, not on the click, so a join that doesn't go through
    // leaves the join button in place.
    ShowMembership(true);
}

void SettingsSocialGroupItemView::LinkButtonClick() { _browser->Open(_socialNetworkGroup->Info.Url); }
