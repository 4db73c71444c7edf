#pragma once
#include <string_view>

namespace engine {
class CustomController;
class InputPlayer;
}  // namespace engine

namespace Novaru {

/// How all of the game reads the player's input: by the name of an action.
class Input {
public:
    /// At its first use it switches on the actions of this game.
    static engine::InputPlayer& InputPlayer();
    /// What the controls on the screen feed; none if the input manager has none.
    static engine::CustomController* TouchController();

    static bool GetButton(std::string_view action);
    static bool GetButtonDown(std::string_view action);
    static bool GetButtonUp(std::string_view action);
    static float GetAxis(std::string_view action);
};

}  // namespace Novaru
