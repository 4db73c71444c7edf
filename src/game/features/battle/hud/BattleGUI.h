#pragma once
#include "engine/Engine.h"

namespace ui {
class Canvas;
}

/// The root of the interface that is drawn over a battle.
class BattleGUI : public engine::Component {
public:
    /// None outside a battle.
    static inline engine::Ref<BattleGUI> Instance;

    /// What shows the battle's interface, or none.
    virtual ui::Canvas* GuiCamera() const = 0;
};
