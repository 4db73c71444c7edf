/*
 * Moves the avatar and flag choices between the profile and the controls. A change marks the
 * transferable settings, which the return to a battle sends as the local player's properties. A
 * new avatar option is also published at once during a battle.
 */
#include "game/features/settings/FlagSection.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/features/settings/Settings.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/IGameScene.h"

COMPONENT(FlagSection, _avatarAndFlagBtnGroup, _hideMyFlag);

void FlagSection::Init() {
    if (_gameData->rules.countryFlagsIsOn) return;
    Owner().SetActive(false);
    // Init runs before Load, so an option stored earlier is replaced before the hidden control
    // takes it over.
    _profileInfo->avatarOption = AvatarOption::showOnlyAvatars;
}

void FlagSection::Load() {
    _avatarAndFlagBtnGroup->SetIndex(int(_profileInfo->avatarOption));
    _hideMyFlag->SetOn(_profileInfo->isHideMyFlag);
}

void FlagSection::Store() {
    const auto option = AvatarOption(_avatarAndFlagBtnGroup->Index());
    if (option == _profileInfo->avatarOption && _hideMyFlag->IsOn() == _profileInfo->isHideMyFlag) return;
    // False here means that only the hide switch has changed, which needs no message.
    const bool isNewOption = std::exchange(_profileInfo->avatarOption, option) != option;
    _profileInfo->isHideMyFlag = _hideMyFlag->IsOn();
    *Settings::TransferableSettingsChanged = true;
    if (isNewOption && IGameScene::Battle)
        _messageBrokerGlobal->Publish(Novaru::Global::Messages::AvatarSettingsChangedMessage{});
}
