#pragma once
#include "engine/Engine.h"

namespace ui {
class Canvas;
}

/// The hangar or the battle, as the lower layers see it: whether it is open, and which canvas shows its interface.
class IGameScene {
public:
    /// Each is set by the scene's own controller, and is none while that scene is not open.
    static inline engine::Ref<IGameScene> Hangar, Battle;

    /// The canvas of the scene's interface, or none.
    virtual ui::Canvas* GuiCamera() const = 0;

protected:
    ~IGameScene() = default;
};
