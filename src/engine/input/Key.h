#pragma once
#include "engine/core/Enum.h"

namespace engine {

// clang-format off
/// What can be held down on a keyboard, a mouse or a gamepad. Keys are named for their place on an English keyboard.
NAMED_ENUM(Key, int, None,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9, Digit0,
    Return, Escape, Backspace, Tab, Space, Minus, Equals, LeftBracket, RightBracket, Backslash,
    Semicolon, Quote, BackQuote, Comma, Period, Slash, CapsLock,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    Print, ScrollLock, Pause, Insert, Home, PageUp, Delete, End, PageDown, RightArrow, LeftArrow, DownArrow, UpArrow,
    NumLock, KeypadDivide, KeypadMultiply, KeypadMinus, KeypadPlus, KeypadEnter,
    Keypad1, Keypad2, Keypad3, Keypad4, Keypad5, Keypad6, Keypad7, Keypad8, Keypad9, Keypad0, KeypadPeriod,
    LeftControl, LeftShift, LeftAlt, LeftCommand, RightControl, RightShift, RightAlt, RightCommand,
    MouseLeft, MouseMiddle, MouseRight,
    PadA, PadB, PadX, PadY, PadBack, PadGuide, PadStart, PadLeftStick, PadRightStick, PadLeftShoulder, PadRightShoulder,
    PadUp, PadDown, PadLeft, PadRight)

/// Controls with a continuous value; right and up are positive. Those of a mouse are its movement in this frame.
NAMED_ENUM(Axis, int, MouseX, MouseY, MouseWheel,
    PadLeftX, PadLeftY, PadRightX, PadRightY, PadLeftTrigger, PadRightTrigger)
// clang-format on

/// The kinds of input devices. Custom stands for values that code sets, such as those of the controls on the screen.
NAMED_ENUM(ControllerType, int, Keyboard, Mouse, Joystick, Custom)

constexpr ControllerType ControllerOf(Key key) {
    if (key >= Key::PadA) return ControllerType::Joystick;
    return key >= Key::MouseLeft ? ControllerType::Mouse : ControllerType::Keyboard;
}

constexpr ControllerType ControllerOf(Axis axis) {
    return axis >= Axis::PadLeftX ? ControllerType::Joystick : ControllerType::Mouse;
}

}  // namespace engine
