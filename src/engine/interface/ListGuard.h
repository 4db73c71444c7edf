#pragma once

namespace ui {

class Interface;

/// If a list's items change places, as when a line is added, none of them takes a press at first, since the player's
/// hand may have been on its way to another.
class ListGuard {
public:
    /// For the input, in each frame: before it tells the interface what the player does, and after that.
    static void BeginInput(Interface& interface);
    static void EndInput(Interface& interface);
};

}  // namespace ui
