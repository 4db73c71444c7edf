#include "game/features/hangar/socials/invitations/FriendInviteListController.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/features/hangar/socials/invitations/FriendToInviteList.h"
#include "game/features/social/vk/VkMobile.h"
#include "game/ui/pages/GUIPager.h"

using Novaru::Global::Messages::PlaySoundMessage;

COMPONENT(FriendInviteListController, _friendsToInvite, _lblNobody, OnOkClick);

void FriendInviteListController::OnWake() {
    Instance = this;
    VkMobile::OnInviteListRequested->Add(engine::On<&FriendInviteListController::Fill>(this));
}

void FriendInviteListController::Fill() {
    _friendsToInvite->Clear();
    for (const auto& user : *VkMobile::FriendsToInvite) _friendsToInvite->Add(user);
    _friendsToInvite->Reposition();
    _lblNobody->SetActive(VkMobile::FriendsToInvite->empty());
}

void FriendInviteListController::OnOkClick() {
    _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::Back});
    _friendsToInvite->Clear();
    GUIPager::Back();
}
