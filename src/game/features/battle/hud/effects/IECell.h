#pragma once
#include "game/features/battle/hud/BonusData.h"

namespace ui {
class Sprite;
class TextMesh;
}  // namespace ui

/// A cell of the effect panel: an icon with the seconds that an effect has left, or with the count of an item.
class IECell : public engine::Component {
public:
    /// A name that the scene's table does not have is taken as the image's own.
    void SetIconName(const std::string& name);

    bool IsEffect() const { return _isEffect; }
    void SetIsEffect(bool isEffect);
    // Neither goes below 0.
    int Timer() const { return _timer; }
    void SetTimer(int seconds);
    int Count() const { return _count; }
    void SetCount(int count);

protected:
    void OnInjected() override { SetIsEffect(_isEffect); }

private:
    engine::Ref<ui::Sprite> _sprite;
    engine::Ref<ui::TextMesh> _timerTextMesh, _countTextMesh;
    std::vector<BonusData> _bonusesData;
    bool _isEffect = true;
    int _timer = 0, _count = 0;
};
