#pragma once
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
    /// Releases every key and button, since the window would not be told of their release.
    void ReleaseAll();

protected:
    void Initialize() override;
    void Dispose() override { CloseGamepads(); }

private:
    void TakeKey(const SDL_KeyboardEvent& event);
    void Paste();
    void TakeMotion(const SDL_MouseMotionEvent& event);
    void TakeMouseButton(const SDL_MouseButtonEvent& event);
    void TakeFinger(const SDL_TouchFingerEvent& event, engine::Touch::Phase phase);
    void TakePadAxis(const SDL_ControllerAxisEvent& event);
    void TakePadButton(const SDL_ControllerButtonEvent& event);
    void TakeSwallowedPresses();
    void PointAt(int x, int y);
    void GuardWhatLiesUnderCursor();
    void OpenGamepads();
    void CloseGamepads();

    engine::Inject<engine::Input> _input;
    engine::Inject<ui::Interface> _interface;
    const Surface& _surface;
    std::vector<SDL_GameController*> _gamepads;
    bool _wasCursorLocked = false, _isPointerKnown = true;
    glm::vec2 _pointer{0};  // where it was last, in the screen's pixels
    /// Mouse buttons, as SDL's masks: those that were held as the focus was lost, and those that are held now.
    std::uint32_t _lostButtons = 0, _buttonsNow = 0;
};

}  // namespace window
