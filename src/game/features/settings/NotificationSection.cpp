/*
 * Copies three push notification switches between the profile and the toggles. Store reads them
 * through the public getters, which give the state on the screen, submitted or not.
 */
#include "game/features/settings/NotificationSection.h"

#include "game/state/profile/ProfileInfo.h"

COMPONENT(NotificationSection, _pushForDailyBonus, _pushForUpgrade, _pushForFuel);

void NotificationSection::Load() {
    _pushForDailyBonus->SetOn(_profileInfo->isPushForDailyBonus);
    _pushForUpgrade->SetOn(_profileInfo->isPushForUpgrade);
    _pushForFuel->SetOn(_profileInfo->isPushForFuel);
}

void NotificationSection::Store() {
    _profileInfo->isPushForDailyBonus = PushForDailyBonus();
    _profileInfo->isPushForUpgrade = PushForUpgrade();
    _profileInfo->isPushForFuel = PushForFuel();
}
