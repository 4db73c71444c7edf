#pragma once

namespace ui {

class Interface;

/// What a list has moved under the player's hand by itself takes no press at first. If its items have changed places,
/// as when a line is added, none of them does, since his hand may have been on its way to another.
class ListGuard {
public:
    /// For the input, in each frame: before it tells the interface what the player does, and after that.
    static void BeginInput(Interface& interface);
    static void EndInput(Interface& interface);
};

}  // namespace ui
