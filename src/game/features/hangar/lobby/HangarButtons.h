#pragma once
#include "game/features/hangar/lobby/ButtonOwner.h"

class HangarNavigation;

/// The Back button, and the handlers that any scene text of the hangar may name. A feature registers its own buttons.
class HangarButtons : public ButtonOwner {
public:
    void OnArrowClick() { Play(Sound::SmallArrow); }
    void OnCommonBtnClick() { Play(Sound::SmallArrow); }
    void OnCheckBox() { Play(Sound::CheckBox); }
    void OnRentClick() { Play(Sound::Buying); }
    void PlayBackSound() { Play(Sound::Back); }
    void PlayNextSound() { Play(Sound::Common); }
    void ShowCommonStat();

private:
    void AddButtons() override;

    engine::Ref<HangarNavigation> _navigation;
};
