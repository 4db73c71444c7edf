#include "engine/window/Devices.h"

#include "engine/input/KeyNames.h"
#include "engine/input/Mouse.h"
#include "engine/interface/Interface.h"
#include "engine/text/Culture.h"
#include "engine/text/Strings.h"

using namespace engine;

namespace window {

namespace {
constexpr std::size_t LONGEST_PASTE = 1000;  // characters
constexpr float DEAD_ZONE = .15f;            // within which a stick at rest may wander

/// For enumerations that list the same things in the same order.
template <class Named> Named After(Named first, int steps) { return Named(int(first) + steps); }

Key KeyOf(SDL_Scancode code) {
    struct Run {
        SDL_Scancode first, last;
        Key firstKey;
    };
    static constexpr Run RUNS[] = {{SDL_SCANCODE_A, SDL_SCANCODE_BACKSLASH, Key::A},
                                   {SDL_SCANCODE_SEMICOLON, SDL_SCANCODE_KP_PERIOD, Key::Semicolon},
                                   {SDL_SCANCODE_LCTRL, SDL_SCANCODE_RGUI, Key::LeftControl},
                                   {SDL_SCANCODE_AC_BACK, SDL_SCANCODE_AC_BACK, Key::Escape}};
    static_assert(int(Key::Backslash) - int(Key::A) == SDL_SCANCODE_BACKSLASH - SDL_SCANCODE_A);
    static_assert(int(Key::KeypadPeriod) - int(Key::Semicolon) == SDL_SCANCODE_KP_PERIOD - SDL_SCANCODE_SEMICOLON);
    for (const Run& run : RUNS)
        if (code >= run.first && code <= run.last) return After(run.firstKey, code - run.first);
    return Key::None;
}

/// Ctrl with a letter: the letter on the key counts, or the key's place on a keyboard without Latin letters.
bool IsShortcut(const SDL_Keysym& key, SDL_Keycode letter, SDL_Scancode place) {
    if (!(key.mod & KMOD_CTRL) || (key.mod & KMOD_ALT)) return false;
    return key.sym == letter || (key.sym > SDLK_DELETE && key.scancode == place);
}

/// Notes what the layout prints on the keys. The row of digits keeps its digits, which some layouts put on Shift. Keys
/// with another alphabet keep their English names: they bear Latin letters, too, by which players know them.
void ReadKeyboardLayout() {
    constexpr SDL_Keycode LAST_LATIN_LETTER = 0x24F;
    keyboardLayout->clear();
    if (SDL_GetKeyFromScancode(SDL_SCANCODE_A) > LAST_LATIN_LETTER) return;
    for (int code = SDL_SCANCODE_A; code <= SDL_SCANCODE_SLASH; ++code) {
        const Key key = KeyOf(SDL_Scancode(code));
        if (key == Key::None || (key >= Key::Digit1 && key <= Key::Space)) continue;
        const std::string name = SDL_GetKeyName(SDL_GetKeyFromScancode(SDL_Scancode(code)));
        if (name.empty()) continue;
        const std::string capital = Culture().ToUpper(name);
        (*keyboardLayout)[key] = FirstCharacters(capital, 1) == capital ? capital : name;
    }
}
}  // namespace

/// Where there can be no gamepads, the game is played without.
void Devices::Initialize() {
    SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER);
    ReadKeyboardLayout();
}

void Devices::Take(const SDL_Event& event) {
    switch (event.type) {
        case SDL_KEYDOWN:
        case SDL_KEYUP: return TakeKey(event.key);
        case SDL_KEYMAPCHANGED: ReadKeyboardLayout(); return onKeyboardLayoutChange->Raise();
        case SDL_TEXTINPUT: return _interface->Type(event.text.text);
        case SDL_MOUSEMOTION: return TakeMotion(event.motion);
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP: return TakeMouseButton(event.button);
        case SDL_MOUSEWHEEL: return _input->ReportAxis(Axis::MouseWheel, event.wheel.preciseY);
        case SDL_FINGERDOWN: return TakeFinger(event.tfinger, Touch::Phase::Began);
        case SDL_FINGERMOTION: return TakeFinger(event.tfinger, Touch::Phase::Held);
        case SDL_FINGERUP: return TakeFinger(event.tfinger, Touch::Phase::Ended);
        case SDL_CONTROLLERAXISMOTION: return TakePadAxis(event.caxis);
        case SDL_CONTROLLERBUTTONDOWN:
        case SDL_CONTROLLERBUTTONUP: return TakePadButton(event.cbutton);
        case SDL_CONTROLLERDEVICEADDED: return OpenNewGamepads();
        case SDL_CONTROLLERDEVICEREMOVED: return CloseGamepad(event.cdevice.which);
        default: return;
    }
}

void Devices::TakeKey(const SDL_KeyboardEvent& event) {
    const Key key = KeyOf(event.keysym.scancode);
    const bool switchesWindows = key == Key::Tab && (event.keysym.mod & KMOD_ALT);
    _input->ReportKey(key, event.state == SDL_PRESSED && !switchesWindows);
    if (event.state != SDL_PRESSED) return;
    if (IsShortcut(event.keysym, SDLK_a, SDL_SCANCODE_A)) _interface->Edit(ui::EditKey::SelectAll);
    if (IsShortcut(event.keysym, SDLK_v, SDL_SCANCODE_V)) Paste();
    if (key == Key::Insert && (event.keysym.mod & KMOD_SHIFT)) Paste();
}

void Devices::Paste() {
    if (!_interface->IsTyping()) return;
    const std::unique_ptr<char, decltype(SDL_free)> text(SDL_GetClipboardText(), SDL_free);
    if (text) _interface->Type(FirstCharacters(text.get(), LONGEST_PASTE));
}

void Devices::EndFrame() {
    _wasCursorLocked = _surface.IsCursorLocked();
    if (_wasCursorLocked) _isPointerKnown = false;
    if (_lostButtons != 0 && _surface.HasFocus()) TakeSwallowedPresses();
}

/// SDL is not told of a mouse button that is released over another window. It takes that button for held, and so keeps
/// its next press, though not the release, to itself.
void Devices::TakeSwallowedPresses() {
    _lostButtons &= SDL_GetMouseState(nullptr, nullptr);
    const std::uint32_t before = std::exchange(_buttonsNow, SDL_GetGlobalMouseState(nullptr, nullptr));
    for (int button = SDL_BUTTON_LEFT; button <= SDL_BUTTON_RIGHT; ++button)
        if (_lostButtons & _buttonsNow & ~before & SDL_BUTTON(button))
            _input->ReportKey(After(Key::MouseLeft, button - SDL_BUTTON_LEFT), true);
}

/// Keys that are still held when the focus is back are pressed anew by SDL. Sticks and triggers go on from here.
void Devices::NoteFocus(bool hasFocus) {
    if (!hasFocus) {
        _lostButtons = _buttonsNow = SDL_GetMouseState(nullptr, nullptr);
        for (Key key : ValuesOf<Key>()) _input->ReportKey(key, false);
        for (auto& [id, gamepad] : _gamepads) gamepad.buttons.reset();
    }
    ReportGamepads();
}

void Devices::PointAt(int x, int y) {
    if (!_surface.IsCursorLocked()) _input->ReportMouse(_surface.ToScreen(glm::vec2(x, y) + .5f));
}

/// The system moves the pointer when it captures or frees it, and that is no movement of the mouse.
void Devices::TakeMotion(const SDL_MouseMotionEvent& event) {
    PointAt(event.x, event.y);
    _isPointerKnown = _isPointerKnown || !_surface.IsCursorLocked();
    const bool isCaptureSettled =
        _surface.IsCursorLocked() == _wasCursorLocked && _surface.IsCursorLocked() == Screen::Current().isCursorLocked;
    if (!isCaptureSettled || !_surface.HasFocus()) return;
    _input->ReportAxis(Axis::MouseX, float(event.xrel) * MOUSE_UNITS_PER_COUNT);
    _input->ReportAxis(Axis::MouseY, float(-event.yrel) * MOUSE_UNITS_PER_COUNT);
}

void Devices::TakeMouseButton(const SDL_MouseButtonEvent& event) {
    if (event.button > SDL_BUTTON_RIGHT) return;
    if (_isPointerKnown) PointAt(event.x, event.y);  // SDL also counts what the captured mouse has moved
    _input->ReportKey(After(Key::MouseLeft, event.button - SDL_BUTTON_LEFT), event.state == SDL_PRESSED);
}

void Devices::TakeFinger(const SDL_TouchFingerEvent& event, Touch::Phase phase) {
    const int finger = int(event.fingerId & std::numeric_limits<int>::max());
    _input->ReportFinger(finger, phase, _surface.ToScreen(glm::vec2(event.x, event.y) * _surface.WindowSize()));
}

void Devices::TakePadAxis(const SDL_ControllerAxisEvent& event) {
    if (event.axis > SDL_CONTROLLER_AXIS_TRIGGERRIGHT) return;
    const Axis axis = After(Axis::PadLeftX, event.axis);
    const float value =
        float(event.value) / SDL_JOYSTICK_AXIS_MAX * (axis == Axis::PadLeftY || axis == Axis::PadRightY ? -1 : 1);
    _gamepads[event.which].axes[event.axis] = std::copysign(InverseLerp(DEAD_ZONE, 1, std::abs(value)), value);
    ReportPadAxis(event.axis);
}

void Devices::TakePadButton(const SDL_ControllerButtonEvent& event) {
    if (event.button > SDL_CONTROLLER_BUTTON_DPAD_RIGHT) return;
    _gamepads[event.which].buttons.set(event.button, event.state == SDL_PRESSED);
    ReportPadButton(event.button);
}

/// Of several gamepads, the one that is pushed farthest counts: another may lie on the table, and wander.
void Devices::ReportPadAxis(int axis) {
    float farthest = 0;
    for (const auto& [id, gamepad] : _gamepads)
        if (const float value = gamepad.axes.at(std::size_t(axis)); std::abs(value) > std::abs(farthest))
            farthest = value;
    _input->ReportAxis(After(Axis::PadLeftX, axis), _surface.HasFocus() ? farthest : 0);
}

void Devices::ReportPadButton(int button) {
    const bool isHeld =
        std::ranges::any_of(_gamepads, [&](const auto& entry) { return entry.second.buttons[std::size_t(button)]; });
    _input->ReportKey(After(Key::PadA, button), isHeld && _surface.HasFocus());
}

void Devices::ReportGamepads() {
    for (int axis = 0; axis < SDL_CONTROLLER_AXIS_MAX; ++axis) ReportPadAxis(axis);
    for (int button = 0; button <= SDL_CONTROLLER_BUTTON_DPAD_RIGHT; ++button) ReportPadButton(button);
}

/// What is held on the others stays held, so these are left open: SDL tells a gamepad's axes only as they move.
void Devices::OpenNewGamepads() {
    for (int index = 0; index < SDL_NumJoysticks(); ++index) {
        auto& opened = _gamepads[SDL_JoystickGetDeviceInstanceID(index)].opened;
        if (!opened) opened.reset(SDL_GameControllerOpen(index));
    }
    NameGamepads();
}

void Devices::CloseGamepad(SDL_JoystickID id) {
    _gamepads.erase(id);
    NameGamepads();
    ReportGamepads();
}

void Devices::NameGamepads() {
    _input->gamepads.clear();
    for (const auto& [id, gamepad] : _gamepads) {
        if (!gamepad.opened) continue;
        const char* name = SDL_GameControllerName(gamepad.opened.get());
        _input->gamepads.emplace_back(name ? name : "");
    }
}

}  // namespace window
