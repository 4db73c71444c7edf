#pragma once
#include <string_view>

namespace engine {
class CustomController;
class InputPlayer;
}  // namespace engine

namespace Novaru {

/// The game's entry point for reading the player's input, by action name.
class Input {
public:
    /// The source of the player's actions. The first call enables this game's actions.
    static engine::InputPlayer& InputPlayer();
    /// The controller that the on-screen controls feed; null if the input manager has none.
    static engine::CustomController* TouchController();

    static bool GetButton(std::string_view action);
    static bool GetButtonDown(std::string_view action);
    static bool GetButtonUp(std::string_view action);
    static float GetAxis(std::string_view action);
};

}  // namespace Novaru
