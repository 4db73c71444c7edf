#pragma once
#include "engine/input/InputMap.h"
#include "engine/interface/TextMesh.h"
#include "game/ui/tweens/TweenBlink.h"

/// A button of the page of keys. It stands for the first or second key of one action in one direction.
class KeyButton : public engine::Component {
public:
    const engine::InputMap::Entry* EntryIn(const engine::InputMap& map) const {
        return map.FindEntry(_actionId, _pole, _place);
    }
    void Show(std::string name, bool hasKey);
    void SetBlinking(bool isBlinking) { _blink->SetActiveAnimation(isBlinking); }

private:
    int _actionId = 0, _place = 0;
    engine::Pole _pole = engine::Pole::Positive;
    engine::Ref<ui::TextMesh> _label;
    engine::Ref<TweenBlink> _blink;
};
