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
    /// The key of the text that names what it does, such as "Forward". Empty for an action that the page does not
    /// offer.
    std::string ActionKey() const;
    /// Whether the page offers the action, but neither a key nor the mouse does it.
    bool LacksKeyIn(const engine::InputMap& map) const;

    /// Shows the key of its place, or the text if there is none.
    void Show(const engine::InputMap& map, const std::string& noneKey);
    void SetBlinking(bool isBlinking) { _blink->SetActiveAnimation(isBlinking); }

private:
    int _actionId = 0, _place = 0;
    engine::Pole _pole = engine::Pole::Positive;
    bool _isOnMouse = false;  // a button of the mouse does the same
    engine::Ref<ui::TextMesh> _label;
    engine::Ref<TweenBlink> _blink;
};
