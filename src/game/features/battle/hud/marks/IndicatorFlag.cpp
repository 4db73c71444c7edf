#include "game/features/battle/hud/marks/IndicatorFlag.h"

#include "engine/interface/Sprite.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/social/Avatar.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/pictures/CountryFlags.h"

using namespace engine;
using namespace Novaru::Global::Messages;

COMPONENT(IndicatorFlag, _sprFlag, _avatar);

/// Subscribes here and not in `OnWake`, since a hidden block must follow the settings too.
void IndicatorFlag::OnInjected() {
    _messageBrokerGlobal->Receive<FlagSettingsChangedMessage>().Subscribe(On<&IndicatorFlag::FlagSetActive>(this));
    _messageBrokerGlobal->Receive<AvatarSettingsChangedMessage>().Subscribe(
        On<&IndicatorFlag::ApplyAvatarOption>(this));
}

void IndicatorFlag::Show(VehicleController& unit) {
    _unit = &unit;
    _sprFlag->SetImage(CountryFlags::Of(unit.Data().country));
    ApplyAvatarOption();
}

void IndicatorFlag::ApplyAvatarOption() {
    FlagSetActive();
    if (!_unit || !_avatar) return;
    const AvatarOption option = _profileInfo->avatarOption;
    const bool isWanted = option == AvatarOption::showEverything || option == AvatarOption::showOnlyAvatars;
    const bool hasPicture = int(_unit->Data().socialPlatform) != 0 && !_unit->Data().socialUID.empty();
    _avatar->Owner().SetActive(isWanted && hasPicture);
    if (isWanted && hasPicture) GetAvatar();
}

void IndicatorFlag::FlagSetActive() {
    if (!_unit) return;
    const AvatarOption option = _profileInfo->avatarOption;
    const bool isWanted = option == AvatarOption::showEverything || option == AvatarOption::showOnlyFlags;
    _sprFlag->Owner().SetActive(isWanted && !_unit->Data().hideMyFlag);
}

void IndicatorFlag::GetAvatar() {
    _avatar->Init({.Social = NV::Models::Social{_unit->Data().socialPlatform, _unit->Data().socialUID}});
    _avatar->DownloadAvatar();
}
