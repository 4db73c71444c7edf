/*
 * Registers the Back button and a click sound for the level-up award, and plays the sounds of the
 * shared handlers.
 */
#include "game/features/hangar/lobby/HangarButtons.h"

#include "game/features/hangar/lobby/HangarNavigation.h"
#include "game/features/hangar/statistics/Statistics.h"
#include "game/state/config/GameData.h"
#include "game/ui/pages/GUIPager.h"

COMPONENT(HangarButtons, _navigation, OnArrowClick, OnCommonBtnClick, OnCheckBox, OnRentClick, PlayBackSound,
          PlayNextSound, ShowCommonStat);

void HangarButtons::AddButtons() {
    Listen("btnBack", engine::On<&HangarNavigation::OnBackClick>(_navigation.Get()));
    PlayOnClick({"btnTakeLevelUpAward"}, Sound::CheckBox);
}

void HangarButtons::ShowCommonStat() {
    Play(Sound::Common);
    // Other games leave the whole opening to ShowStatistics; Brumalot opens its own page first and
    // then sets up the buttons.
    if (!GameData::IsGame(GameData::Game::Brumalot)) return Statistics::Instance->ShowStatistics();
    GUIPager::SetActivePage("CommonStat", {.ShowBlackAlphaLayer = true});
    Statistics::Instance->SetupButtons();
}
