#pragma once
#include "engine/Engine.h"
#include "engine/input/Key.h"

namespace engine {

class CustomController;
class Input;
class InputMap;

/// The named actions of a player, each a button and an axis at once. An action that no working map names is at rest.
class InputPlayer {
public:
    bool GetButton(std::string_view action) const { return StateOf(action).isHeld; }
    bool GetButtonDown(std::string_view action) const { return GetButton(action) && !StateOf(action).wasHeld; }
    bool GetButtonUp(std::string_view action) const { return !GetButton(action) && StateOf(action).wasHeld; }
    float GetAxis(std::string_view action) const { return StateOf(action).value; }

    void SetMapsEnabled(std::string_view category, bool enabled);
    /// None if there is none with this tag.
    CustomController* ControllerWithTag(std::string_view tag) const;
    /// What last drove an action; none before the first.
    std::optional<ControllerType> LastActiveController() const { return _lastActive; }

    /// Reserves the actions for a window that covers the game, until it is destroyed. For all other code they are at
    /// rest, and an action that was pressed meanwhile stays at rest until it is released. The latest window has them.
    void GiveTo(const Object& window) { _windows.emplace_back(&window); }
    /// Whether such a window is open.
    bool IsGivenAway() const { return !_windows.empty(); }
    /// For a window that may have the actions.
    bool GetButtonDown(std::string_view action, const Object& window) const;

    /// For tests and scripts, from the next frame on: drives an action until it is given 0, or for just one frame.
    void Hold(const std::string& action, float value = 1) { _actions[action].scripted = value; }
    void Tap(const std::string& action) { _actions[action].isTapped = true; }

    void Add(InputMap& map);
    void Add(CustomController& controller);
    void BeginFrame(const Input& input);

private:
    struct State {
        float value = 0, scripted = 0;
        bool isHeld = false, wasHeld = false, isTapped = false;
        bool isPressed = false, wasPressed = false;  // whether or not a window has reserved the actions
        bool isTaken = false;                        // by a window
    };
    const State& StateOf(std::string_view action) const;
    void Read(const InputMap& map, const Input& input);
    void Drive(State& state, float value, ControllerType controller);

    std::vector<Ref<InputMap>> _maps;
    std::vector<Ref<CustomController>> _controllers;
    std::vector<Ref<const Object>> _windows;
    std::map<std::string, State, std::less<>> _actions;
    std::optional<ControllerType> _lastActive;
};

}  // namespace engine
