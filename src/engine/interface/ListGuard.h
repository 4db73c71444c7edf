#pragma once

namespace ui {

class Interface;

/// What a gliding list brings to where the player has just pressed takes no press at first; he may move his hand to any
/// other item. If the items have changed places, as when a line is added, none of them does, since his hand may have
/// been on its way to another.
class ListGuard {
public:
    /// For the input, in each frame: before it tells the interface what the player does, and after that.
    static void BeginInput(Interface& interface);
    static void EndInput(Interface& interface);
};

}  // namespace ui
