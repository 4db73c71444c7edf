/*
 * Runs the account tab: it builds the inherited panel's items, shows the reward for linking a
 * network and switches an instruction on or off. Initialize() does the whole rebuild and is called
 * again by the base class whenever the login or the language changes. The page itself is opened
 * through Open(), either directly or by a settings message from the hangar's broker.
 */
#include "game/features/hangar/socials/ProfileSettingsTab.h"

#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "engine/text/Strings.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarBrokerMessages.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/common/identity/ISocialService.h"
#include "game/features/social/session/SocialNetworkGroup.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/pages/GUIPager.h"

using engine::On;
using Novaru::Global::Messages::PlaySoundMessage;
using Novaru::Hangar::Messages::HangarSettingsMessage;

COMPONENT(ProfileSettingsTab, _goInstruction, _rewardMoneyValue, _rewardMoneyIcon, _spaceBetweenButtons,
          OnBtnOpenGameAccountPageClick, EnableInstruction, DisableInstruction);

void ProfileSettingsTab::OnWake() {
    SocialItemsPanel::OnWake();
    _messageBrokerHangar->Receive<HangarSettingsMessage>().Subscribe(
        On<&ProfileSettingsTab::HangarSettingsMessageHandler>(this));
}

void ProfileSettingsTab::HangarSettingsMessageHandler(const HangarSettingsMessage& message) {
    if (message.Button == HangarSettingsMessage::ButtonType::btnSocials) OpenPage();
}

void ProfileSettingsTab::Open(std::string_view page) {
    _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::Common});
    GUIPager::SetActivePage(page, {.ShowBlackAlphaLayer = true});
}

void ProfileSettingsTab::Initialize() {
    // Without the group template nothing is touched, not even the items of an earlier build.
    if (!_groupItemViewPrefab) return;
    DestroyOldItems();
    PopulateReward();
    // This must precede ShowUser(), which hides the instruction again for a logged-in user.
    // Without a login it stays visible as long as some network is on offer.
    ActivateInstruction(OffersNetwork());
    ISocialService* service = FindLoggedInService();
    if (service) ShowUser(*service);
    else CreateLoginItems(_spaceBetweenButtons);
    // A login found while the page "EnterName" is active leads on to the main menu, and the items
    // are not aligned.
    if (service && GUIPager::ActivePageName() == "EnterName") return GUIPager::ToMainMenu();
    Align();
}

void ProfileSettingsTab::ShowUser(ISocialService& service) {
    CreateUserItems(service, _spaceBetweenButtons, _spaceBetweenItems);
    // AddOnce() lets this subscription answer a single join. The id of the joined group then
    // decides whether the instruction comes back.
    service.GroupJoined.AddOnce(On<&ProfileSettingsTab::SocialDisableInstruction>(this));
    DisableInstruction();
}

void ProfileSettingsTab::PopulateReward() {
    const auto reward = _profileInfo->SocialActivationReward();
    if (_rewardMoneyValue) {
        _rewardMoneyValue->SetText(reward.ValueFormat_N0());
        ProfileInfo::SetMoneySpecificColorIfCan(_rewardMoneyValue.Get(), reward);
    }
    // The sprite is looked up by the currency's enum name in lower case, so renaming an enum value
    // also calls for a renamed sprite.
    if (_rewardMoneyIcon) _rewardMoneyIcon->SetImage(engine::ToLowerAscii(engine::NameOf(reward.currency)));
}

void ProfileSettingsTab::SocialDisableInstruction(const std::string& groupId) {
    ActivateInstruction(!IsGamesGroup("fb", groupId) && !IsGamesGroup("vk", groupId));
}

void ProfileSettingsTab::ActivateInstruction(bool isShown) {
    if (_goInstruction) _goInstruction->SetActive(isShown);
}
