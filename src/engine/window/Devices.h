#pragma once
#include <bitset>

#include "engine/input/Input.h"
#include "engine/window/Surface.h"

namespace window {

/// Reports what the real keyboard, mouse, touch screen and gamepads do to the engine's input.
class Devices : public engine::Service {
public:
    explicit Devices(const Surface& surface) : _surface(surface) {}
    void Take(const SDL_Event& event);
    /// Follows the last event of a frame.
    void EndFrame();
    /// Without the focus every key and button is released, since the window would not be told of their release.
    void NoteFocus(bool hasFocus);

protected:
    void Initialize() override;
    void Dispose() override { _gamepads.clear(); }

private:
    struct Gamepad {
        std::unique_ptr<SDL_GameController, decltype(SDL_GameControllerClose)> opened{nullptr, SDL_GameControllerClose};
        std::array<float, SDL_CONTROLLER_AXIS_MAX> axes{};
        std::bitset<SDL_CONTROLLER_BUTTON_MAX> buttons;
    };

    void TakeKey(const SDL_KeyboardEvent& event);
    void Paste();
    void TakeMotion(const SDL_MouseMotionEvent& event);
    void TakeMouseButton(const SDL_MouseButtonEvent& event);
    void TakeFinger(const SDL_TouchFingerEvent& event, engine::Touch::Phase phase);
    void TakePadAxis(const SDL_ControllerAxisEvent& event);
    void TakePadButton(const SDL_ControllerButtonEvent& event);
    void TakeSwallowedPresses();
    void PointAt(int x, int y);
    void ReportPadAxis(int axis);
    void ReportPadButton(int button);
    void ReportGamepads();
    void OpenNewGamepads();
    void CloseGamepad(SDL_JoystickID id);
    void NameGamepads();

    engine::Inject<engine::Input> _input;
    engine::Inject<ui::Interface> _interface;
    const Surface& _surface;
    std::map<SDL_JoystickID, Gamepad> _gamepads;
    bool _wasCursorLocked = false, _isPointerKnown = true;
    /// Mouse buttons, as SDL's masks: those that were held as the focus was lost, and those that are held now.
    std::uint32_t _lostButtons = 0, _buttonsNow = 0;
};

}  // namespace window
