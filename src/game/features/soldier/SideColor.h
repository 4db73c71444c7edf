#pragma once
#include "engine/Engine.h"
#include "engine/interface/look/Color.h"

/// Sits on a soldier's body, and dyes his scarf and shoulder patches in the colour of his side.
class SideColor : public engine::Component {
public:
    /// The local player counts as a friend.
    void Show(bool isFriend);

private:
    ui::Color _friendColor, _enemyColor;
};
