/*
 * Turns keys, axes and custom controllers into named actions, once a frame. BeginFrame starts each
 * action from its scripted value, lets the enabled maps drive it further, and then derives the
 * button states from the result. While a window has the actions, their values read 0, and only the
 * pressed flags still follow the input.
 */
#include "engine/input/InputPlayer.h"

#include "engine/input/CustomController.h"
#include "engine/input/Input.h"
#include "engine/input/InputMap.h"

namespace engine {

namespace {
// The comparison keeps the sign, so an action driven to -1 by a negative key is not held as a
// button.
constexpr float HELD_FROM = .5f;
}

void InputPlayer::Add(InputMap& map) { _maps.emplace_back(&map); }
void InputPlayer::Add(CustomController& controller) { _controllers.emplace_back(&controller); }

void InputPlayer::SetMapsEnabled(std::string_view category, bool enabled) {
    for (const Ref<InputMap>& map : _maps)
        if (map && map->Name() == category) map->SetEnabled(enabled);
}

CustomController* InputPlayer::ControllerWithTag(std::string_view tag) const {
    for (const Ref<CustomController>& controller : _controllers)
        if (controller && controller->Name() == tag) return controller.Get();
    return nullptr;
}

const InputPlayer::State& InputPlayer::StateOf(std::string_view action) const {
    static constexpr State AT_REST;
    auto found = _actions.find(action);
    return found == _actions.end() ? AT_REST : found->second;
}

bool InputPlayer::GetButtonDown(std::string_view action, const Object& window) const {
    const State& state = StateOf(action);
    // The pressed flags are used because isHeld stays false while a window is open.
    return !_windows.empty() && _windows.back().Get() == &window && state.isPressed && !state.wasPressed;
}

void InputPlayer::BeginFrame(const Input& input) {
    // A tap replaces the scripted value for one frame; the exchange clears it.
    for (auto& [name, state] : _actions) state.value = std::exchange(state.isTapped, false) ? 1 : state.scripted;
    for (const Ref<InputMap>& map : _maps)
        if (map && map->IsEnabled()) Read(*map, input);
    // This comes before the states are worked out, so that a destroyed window no longer reserves
    // the actions in this frame.
    std::erase_if(_windows, [](const Ref<const Object>& window) { return !window; });
    for (auto& [name, state] : _actions) {
        state.wasPressed = std::exchange(state.isPressed, state.value >= HELD_FROM);
        // If a key is still down when the last window goes, isTaken stays true and the value 0.
        // Its release clears both flags, and the next press counts again.
        state.isTaken = !_windows.empty() || (state.isTaken && state.isPressed);
        if (state.isTaken) state.value = 0;
        state.wasHeld = std::exchange(state.isHeld, state.value >= HELD_FROM);
    }
}

void InputPlayer::Read(const InputMap& map, const Input& input) {
    for (const SceneObject* row : map.Owner().Children()) {
        const auto* action = row->Get<InputAction>();
        if (!action) continue;
        State& state = _actions[action->Name()];
        float byKeys = 0;
        auto lastKey = Key::None;
        // One held key for each direction is enough: two positive keys still give 1, while one of
        // each gives 1 - 1 = 0.
        for (auto [keys, pole] : {std::pair(&action->keys, 1.f), std::pair(&action->negativeKeys, -1.f)}) {
            auto held = std::ranges::find_if(*keys, [&](Key key) { return input.IsHeld(key); });
            if (held == keys->end()) continue;
            byKeys += pole;
            lastKey = *held;
        }
        // With no key held this passes 0, which Drive ignores, so the controller of Key::None does
        // not matter.
        Drive(state, byKeys, ControllerOf(lastKey));
        for (Axis axis : action->axes)
            Drive(state, input.Value(axis) * (map.behavior ? map.behavior->ScaleOf(axis) : 1), ControllerOf(axis));
        for (const Ref<CustomController>& controller : _controllers)
            for (const std::string& element : action->elements)
                if (controller) Drive(state, controller->Value(element), ControllerType::Custom);
    }
}

/// Of all that drive one action, the strongest counts.
void InputPlayer::Drive(State& state, float value, ControllerType controller) {
    // Strength ignores the sign: -0.8 replaces 0.5. On a tie the earlier source stays, and so does
    // the last active controller.
    if (std::abs(value) <= std::abs(state.value)) return;
    state.value = value;
    _lastActive = controller;
}

}  // namespace engine
