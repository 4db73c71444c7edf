#include "game/features/hangar/prompts/RateGameStarsController.h"

#include "engine/interface/controls/TouchItem.h"
#include "game/ui/buttons/ActivatedUpDownButton.h"
#include "game/ui/tweens/TweenScale.h"

COMPONENT(RateGameStarsController, _starsButtons, _btnRateThisGame, _tweenScale);

void RateGameStarsController::OnStart() {
    _btnRateThisGame->SetActivated(false);
    for (const auto& star : _starsButtons) star->onDown.Add(engine::On<&RateGameStarsController::OnDownUIItem>(this));
}

void RateGameStarsController::OnDownUIItem(engine::Ref<ui::TouchItem> pressed) {
    _countOfStars = 0;
    bool switchOn = true;
    for (const auto& star : _starsButtons) {
        star->Owner().Child("on")->SetActive(switchOn);
        if (switchOn) ++_countOfStars;
        if (star->Name() == pressed->Name()) switchOn = false;
    }
    _btnRateThisGame->SetActivated(true);
}

void RateGameStarsController::PlayAnimation() { _tweenScale->Play(); }
