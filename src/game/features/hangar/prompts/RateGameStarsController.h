#pragma once

#include <vector>

#include "engine/Engine.h"

class ActivatedUpDownButton;
class TweenScale;
namespace ui {
class TouchItem;
}

/// The row of stars on the rating prompt. A star is lit while its child "on" is shown.
class RateGameStarsController : public engine::Component {
public:
    /// 0 until a star is pressed.
    int CountOfStars() const { return _countOfStars; }
    /// Plays a scaling animation that draws attention to the stars.
    void PlayAnimation();

protected:
    void OnStart() override;

private:
    void OnDownUIItem(engine::Ref<ui::TouchItem> pressed);

    std::vector<engine::Ref<ui::TouchItem>> _starsButtons;
    engine::Ref<ActivatedUpDownButton> _btnRateThisGame;
    engine::Ref<TweenScale> _tweenScale;
    int _countOfStars = 0;
};
