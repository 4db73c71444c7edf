/*
 * Feeds SDL events into a window without a display and checks what reaches the input, the
 * interface and the screen. Desk opens the window and pushes events, and Gamepad plugs virtual
 * devices into it. An event goes through the SDL queue to TakeInput, and the tests look at held
 * keys, axes and touches after RunFrames. Where SDL's own answer would depend on a real mouse, a
 * test puts its own function into the window's pointer to the SDL one.
 */
#include <dlfcn.h>

#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/input/KeyNames.h"
#include "engine/window/Libraries.h"
#include "engine/window/Window.h"
#include "support/Stage.h"

namespace {
/// A function of the SDL library that the window has loaded.
template <class Function> Function* Sdl(const char* name) {
    // The template argument gives the type alone. The function comes from the library that is
    // already in the process, so events pushed here land in the queue that the window reads.
    return reinterpret_cast<Function*>(dlsym(dlopen("libSDL2-2.0.so.0", RTLD_LAZY), name));
}

/// A window that takes events, without a display.
struct Desk : Stage {
    explicit Desk(const engine::Path& dataFolder = {}, bool fitsDisplay = false) : Stage(dataFolder) {
        // SDL picks its video driver when its video starts, so this must be set before the window
        // opens.
        setenv("SDL_VIDEODRIVER", "offscreen", true);
        window.Open("", true, fitsDisplay);
    }
    void Press(SDL_Keymod modifier, SDL_Scancode place, SDL_Keycode letter) {
        SDL_Event event{};
        event.key.type = SDL_KEYDOWN;
        event.key.state = SDL_PRESSED;
        event.key.keysym = {place, letter, Uint16(modifier), 0};
        Push(event);
    }
    // SDL copies the event into its queue, and TakeInput reads it at once. No frame runs here, so
    // a test that asks for held keys or axes runs one first.
    void Push(SDL_Event event) {
        Sdl<decltype(SDL_PushEvent)>("SDL_PushEvent")(&event);
        window.TakeInput();
    }
    window::Window& window = services.Create<window::Window>();
};

/// A gamepad without hardware, which SDL takes for a real one.
class Gamepad {
public:
    // Attaching returns an index that shifts when another device goes, so it is turned at once
    // into the instance ID, which stays. Follow then lets the window open the device, without
    // which Move could not find it by that ID.
    explicit Gamepad(Desk& desk)
        : _desk(desk),
          _id(Sdl<decltype(SDL_JoystickGetDeviceInstanceID)>("SDL_JoystickGetDeviceInstanceID")(
              Sdl<decltype(SDL_JoystickAttachVirtual)>("SDL_JoystickAttachVirtual")(
                  SDL_JOYSTICK_TYPE_GAMECONTROLLER, SDL_CONTROLLER_AXIS_MAX, SDL_CONTROLLER_BUTTON_MAX, 0))) {
        window::SDL_SetHint(SDL_HINT_JOYSTICK_ALLOW_BACKGROUND_EVENTS, "1");  // a window without a display has no focus
        Follow();
    }
    // The share runs from -1 to 1: .1 becomes 3276 of 32767. SDL counts downwards on a stick's
    // vertical axis, so -1 there pushes it forward.
    void Move(SDL_GameControllerAxis axis, float share) {
        SDL_Joystick* joystick = Sdl<decltype(SDL_JoystickFromInstanceID)>("SDL_JoystickFromInstanceID")(_id);
        Sdl<decltype(SDL_JoystickSetVirtualAxis)>("SDL_JoystickSetVirtualAxis")(joystick, axis,
                                                                                Sint16(share * SDL_JOYSTICK_AXIS_MAX));
        Follow();
    }
    void Unplug() {
        // Detaching wants the present index and not the ID, so the devices are searched for it.
        // The gamepad must still be attached, as the search ends only at a match.
        int index = 0;
        while (Sdl<decltype(SDL_JoystickGetDeviceInstanceID)>("SDL_JoystickGetDeviceInstanceID")(index) != _id) ++index;
        Sdl<decltype(SDL_JoystickDetachVirtual)>("SDL_JoystickDetachVirtual")(index);
        Follow();
    }

private:
    void Follow() {
        _desk.window.TakeInput();
        _desk.RunFrames();
    }
    Desk& _desk;
    SDL_JoystickID _id;
};
}  // namespace

TEST(WindowShortcuts, SelectAllAndPasteAlsoOnARussianKeyboard) {
    Desk desk;
    auto& input = *desk.Show("name: TextField text=old").Get<ui::TextInput>();
    desk.Get<ui::Interface>().Press(0, {0, 0});
    Sdl<decltype(SDL_SetClipboardText)>("SDL_SetClipboardText")("Marlow\n");
    desk.Press(KMOD_LCTRL, SDL_SCANCODE_A, SDLK_a);
    // The key in the place of V sends a Cyrillic letter, so the shortcut has to go by the place.
    // As everything was selected before, the pasted text replaces the old one, without its line
    // break.
    desk.Press(KMOD_LCTRL, SDL_SCANCODE_V, U'м');
    EXPECT_EQ(input.Text(), "Marlow");
}

TEST(WindowShortcuts, AltTabIsNoPressOfTab) {
    Desk desk;
    // Alt comes first, as no release is sent: a Tab wrongly held would show at once, and the plain
    // press after it proves that Tab is otherwise taken.
    for (const SDL_Keymod modifier : {KMOD_LALT, KMOD_NONE}) {
        desk.Press(modifier, SDL_SCANCODE_TAB, SDLK_TAB);
        desk.RunFrames();
        EXPECT_EQ(desk.Get<engine::Input>().IsHeld(engine::Key::Tab), modifier == KMOD_NONE);
    }
}

TEST(WindowShortcuts, KeysAreNamedAnewWhenTheLayoutChanges) {
    Desk desk;
    (*engine::keyboardLayout)[engine::Key::W] = "Z";  // as a French keyboard has left it
    std::string told = engine::KeyLabel(engine::Key::W);
    EXPECT_EQ(told, "Z");
    // The listener asks for the label itself, so the new names must be in place before it is
    // called.
    engine::onKeyboardLayoutChange->Add(engine::On([&] { told = engine::KeyLabel(engine::Key::W); }));
    desk.Push({.type = SDL_KEYMAPCHANGED});
    EXPECT_EQ(told, "W");
    EXPECT_EQ(engine::KeyLabel(engine::Key::Digit1), "1");
}

TEST(WindowShortcuts, FullScreenIsRememberedForTheNextStart) {
    const TempFolder device;
    // Each round opens a new window on the same data folder, and Alt+Enter turns the setting over:
    // the first starts windowed and leaves full, the second starts full and leaves windowed, so
    // the third starts windowed again.
    for (bool startsFull : {false, true, false}) {
        Desk desk(device.path);
        EXPECT_EQ(engine::Screen::Current().IsFullScreen(), startsFull);
        desk.Press(KMOD_LALT, SDL_SCANCODE_RETURN, SDLK_RETURN);
    }
}

TEST(WindowDevices, MouseFingersAndGamepadReachTheGame) {
    Desk desk;
    const auto& input = desk.Get<engine::Input>();
    int clicks = 0;
    desk.Show("corner size=200,200 align=UpperLeft: TouchItem").Get<ui::TouchItem>()->onClick.Add(engine::On([&] {
        ++clicks;
    }));
    desk.Run(.5);  // until it takes presses
    const auto push = [&](SDL_EventType type, const auto& fill) {
        SDL_Event event{};
        event.type = type;
        fill(event);
        desk.Push(event);
        desk.RunFrames();
    };
    const auto press = [&](Uint8 button, SDL_EventType type) {
        push(type, [&](SDL_Event& event) {
            event.button.button = button;
            event.button.state = type == SDL_MOUSEBUTTONDOWN ? SDL_PRESSED : SDL_RELEASED;
            event.button.x = event.button.y = 20;
        });
    };
    press(SDL_BUTTON_RIGHT, SDL_MOUSEBUTTONDOWN);
    EXPECT_TRUE(input.IsHeld(engine::Key::MouseRight));
    press(SDL_BUTTON_RIGHT, SDL_MOUSEBUTTONUP);
    EXPECT_FALSE(input.IsHeld(engine::Key::MouseRight));
    press(SDL_BUTTON_LEFT, SDL_MOUSEBUTTONDOWN);
    press(SDL_BUTTON_LEFT, SDL_MOUSEBUTTONUP);
    // The right button has come and gone over the same item without a click.
    EXPECT_EQ(clicks, 1);

    const auto touch = [](SDL_Event& event) { event.tfinger.x = event.tfinger.y = .02f; };
    push(SDL_FINGERDOWN, touch);
    push(SDL_FINGERUP, touch);
    EXPECT_EQ(clicks, 2);

    push(SDL_CONTROLLERBUTTONDOWN, [](SDL_Event& event) {
        event.cbutton.button = SDL_CONTROLLER_BUTTON_DPAD_RIGHT;
        event.cbutton.state = SDL_PRESSED;
    });
    EXPECT_TRUE(input.IsHeld(engine::Key::PadRight));
    // SDL counts down as positive and the engine up, hence the -1 below. The 2000 is about 6
    // percent of the full 32767 and has to count as no push.
    const auto moveStick = [&](Sint16 value) {
        push(SDL_CONTROLLERAXISMOTION, [&](SDL_Event& event) {
            event.caxis.axis = SDL_CONTROLLER_AXIS_RIGHTY;
            event.caxis.value = value;
        });
        return input.Value(engine::Axis::PadRightY);
    };
    EXPECT_FLOAT_EQ(moveStick(SDL_JOYSTICK_AXIS_MAX), -1);  // a stick that is pulled down
    EXPECT_FLOAT_EQ(moveStick(2000), 0);                    // one at rest
}

TEST(WindowDevices, AStickThatIsHeldStaysHeldWhateverBecomesOfAnotherGamepadAndGoesWithItsOwn) {
    Desk desk;
    const auto forward = [&] { return desk.Get<engine::Input>().Value(engine::Axis::PadLeftY); };
    Gamepad held(desk);
    held.Move(SDL_CONTROLLER_AXIS_LEFTY, -1);
    EXPECT_FLOAT_EQ(forward(), 1);
    Gamepad other(desk);
    EXPECT_FLOAT_EQ(forward(), 1);
    other.Move(SDL_CONTROLLER_AXIS_LEFTY, .1f);  // it lies on the table, and wanders
    EXPECT_FLOAT_EQ(forward(), 1);
    EXPECT_EQ(desk.Get<engine::Input>().gamepads.size(), 2);
    other.Unplug();
    EXPECT_FLOAT_EQ(forward(), 1);
    // No axis event says that the stick has come back, so its value has to go with the device.
    held.Unplug();
    EXPECT_FLOAT_EQ(forward(), 0);
    EXPECT_TRUE(desk.Get<engine::Input>().gamepads.empty());
}

TEST(WindowFocus, LeavingLetsGoOfTheKeysAndNeitherThatNorTheCaptureTurnsAnything) {
    Desk desk;
    const auto& input = desk.Get<engine::Input>();
    const auto turnOfAMove = [&] {
        SDL_Event event{};
        event.motion.type = SDL_MOUSEMOTION;
        event.motion.xrel = 80;
        desk.Push(event);
        desk.RunFrames();
        return input.Value(engine::Axis::MouseX);
    };
    const auto changeFocus = [&](SDL_WindowEventID change) {
        SDL_Event event{};
        event.window.type = SDL_WINDOWEVENT;
        event.window.event = Uint8(change);
        desk.Push(event);
        desk.RunFrames();
    };
    engine::Screen::Current().isCursorLocked = true;
    changeFocus(SDL_WINDOWEVENT_FOCUS_GAINED);
    // The first move after the capture is dropped and the next one counts, so that catching the
    // cursor turns nothing.
    EXPECT_EQ(turnOfAMove(), 0);
    EXPECT_FLOAT_EQ(turnOfAMove(), 3);

    desk.Press(KMOD_NONE, SDL_SCANCODE_W, SDLK_w);
    desk.RunFrames();
    EXPECT_TRUE(input.IsHeld(engine::Key::W));
    // No release of W is sent; losing the focus alone has to let go of it.
    changeFocus(SDL_WINDOWEVENT_FOCUS_LOST);
    EXPECT_FALSE(input.IsHeld(engine::Key::W));
    EXPECT_EQ(turnOfAMove() + turnOfAMove(), 0);

    changeFocus(SDL_WINDOWEVENT_FOCUS_GAINED);
    EXPECT_EQ(turnOfAMove(), 0);
    EXPECT_FLOAT_EQ(turnOfAMove(), 3);
}

TEST(WindowFocus, ACursorComesFreeWhereTheHandIsToBeAndPressesWhereItReallyIs) {
    // Static, because the window calls SDL through a plain function pointer, and a lambda that
    // fits it can capture nothing.
    static glm::ivec2 moved;
    Desk desk;
    window::SDL_WarpMouseInWindow = [](SDL_Window*, int x, int y) { moved = {x, y}; };  // and Wayland does nothing
    engine::Screen& screen = engine::Screen::Current();
    const auto pressAt = [&](SDL_EventType type, int x) {
        SDL_Event event{};
        event.type = type;
        if (type == SDL_MOUSEMOTION) event.motion.x = x;
        else event.button = {.type = type, .button = SDL_BUTTON_LEFT, .state = SDL_PRESSED, .x = x};
        desk.Push(event);
        desk.RunFrames();
        return desk.Get<engine::Input>().Touches().empty() ? -1 : desk.Get<engine::Input>().Touches()[0].position.x;
    };
    SDL_Event focus{.type = SDL_WINDOWEVENT};
    focus.window.event = SDL_WINDOWEVENT_FOCUS_GAINED;
    desk.Push(focus);
    pressAt(SDL_MOUSEMOTION, 100);
    screen.isCursorLocked = true;
    desk.RunFrames();
    pressAt(SDL_MOUSEMOTION, 500);
    desk.Get<engine::Input>().onSourcesUpdate.Add(engine::On([&] {
        // The exchange lets this happen once: the first update finds the lock, takes it away and
        // moves the hand to the middle, and later ones do nothing.
        if (std::exchange(screen.isCursorLocked, false)) ui::Hand::MoveTo({0, 0});
    }));
    desk.RunFrames();
    EXPECT_EQ(moved, screen.Size() / 2);
    // The warp moved nothing, so the mouse is where it was before the lock, at 100. The press says
    // 500, the place reported while locked, and has to land at about 100.5.
    EXPECT_NEAR(pressAt(SDL_MOUSEBUTTONDOWN, 500), 100.5, .1);
}

TEST(WindowFocus, AStickThatIsHeldRestsMeanwhileHoweverItWandersAndGoesOnAfterwards) {
    Desk desk;
    Gamepad gamepad(desk);
    // The stick is set after the change of focus, so the second call shows a move that arrives
    // without focus and must count as 0. In the third the stick is still at -.9, and its value has
    // to come back although it has not moved since.
    const auto forwardAfter = [&](SDL_WindowEventID change, float share) {
        SDL_Event event{.type = SDL_WINDOWEVENT};
        event.window.event = Uint8(change);
        desk.Push(event);
        gamepad.Move(SDL_CONTROLLER_AXIS_LEFTY, share);
        return desk.Get<engine::Input>().Value(engine::Axis::PadLeftY);
    };
    EXPECT_FLOAT_EQ(forwardAfter(SDL_WINDOWEVENT_FOCUS_GAINED, -1), 1);
    EXPECT_FLOAT_EQ(forwardAfter(SDL_WINDOWEVENT_FOCUS_LOST, -.9f), 0);
    EXPECT_GT(forwardAfter(SDL_WINDOWEVENT_FOCUS_GAINED, -.9f), .8);
}

TEST(WindowFocus, AMouseButtonThatWasReleasedOverAnotherWindowPressesAtOnce) {
    static Uint32 held = SDL_BUTTON_LMASK;
    Desk desk;
    window::SDL_GetMouseState = [](int*, int*) -> Uint32 { return SDL_BUTTON_LMASK; };  // it has missed the release
    window::SDL_GetGlobalMouseState = [](int*, int*) { return held; };
    for (const SDL_WindowEventID change : {SDL_WINDOWEVENT_FOCUS_LOST, SDL_WINDOWEVENT_FOCUS_GAINED}) {
        SDL_Event event{.type = SDL_WINDOWEVENT};
        event.window.event = Uint8(change);
        desk.Push(event);
    }
    // No button event is sent; the window has to learn this from the states that SDL reports. A
    // button still held from elsewhere is no press, then its release is noted, and the next hold
    // counts at once.
    for (const auto& [buttons, isPress] : {std::pair(SDL_BUTTON_LMASK, false), {0, false}, {SDL_BUTTON_LMASK, true}}) {
        held = Uint32(buttons);
        desk.window.TakeInput();
        desk.RunFrames();
        EXPECT_EQ(desk.Get<engine::Input>().IsHeld(engine::Key::MouseLeft), isPress);
    }
}

TEST(WindowFocus, TextInputIsOnOnlyWhileAFieldHasTheFocus) {
    Desk desk;
    const auto isOn = [&] { return desk.RunFrames(), Sdl<decltype(SDL_IsTextInputActive)>("SDL_IsTextInputActive")(); };
    auto& field = desk.Show("name: TextField");
    EXPECT_FALSE(isOn());
    desk.Tap(field);
    EXPECT_TRUE(isOn());
    desk.Get<ui::Interface>().ClearFocus();
    EXPECT_FALSE(isOn());
}

TEST(WindowOfAHeldDevice, StaysInLandscapeAndTakesATouchBesideThePictureAtItsEdge) {
    Desk desk;
    EXPECT_STREQ(Sdl<decltype(SDL_GetHint)>("SDL_GetHint")(SDL_HINT_ORIENTATIONS), "LandscapeLeft LandscapeRight");

    engine::Screen& screen = engine::Screen::Current();
    screen.onResize.Add(engine::On([&] { screen.SetSize({1920, 1080}); }));  // as the game narrows a long phone's
    SDL_Window* window = Sdl<decltype(SDL_GL_GetCurrentWindow)>("SDL_GL_GetCurrentWindow")();
    Sdl<decltype(SDL_SetWindowSize)>("SDL_SetWindowSize")(window, 2400, 1080);
    desk.window.TakeInput();
    EXPECT_EQ(screen.Size(), glm::ivec2(1920, 1080));
    int finger = 0;
    // The picture of 1920 lies in the middle of 2400, with 240 on each side. A touch at .5 is at
    // 1200 and so at 960 in the picture; .02 gives 48 - 240, below 0, and .99 gives 2376 - 240 =
    // 2136, above 1920, so both are held at the edges.
    for (const auto& [share, x] : {std::pair(.02f, 0.f), {.5f, 960.f}, {.99f, 1920.f}}) {
        SDL_Event event{};
        event.tfinger.type = SDL_FINGERDOWN;
        event.tfinger.fingerId = ++finger;
        event.tfinger.x = share;
        event.tfinger.y = .5f;
        desk.Push(event);
        desk.RunFrames();
        EXPECT_EQ(desk.Get<engine::Input>().Touches().back().position.x, x);
    }
}

TEST(WindowSize, TheFirstOneLeavesRoomForItsFrame) {
    Desk desk({}, true);
    SDL_Rect room;
    Sdl<decltype(SDL_GetDisplayUsableBounds)>("SDL_GetDisplayUsableBounds")(0, &room);
    const glm::ivec2 size = engine::Screen::Current().Size();
    // Less and not equal, for the window's frame has to fit into the usable part of the display as
    // well.
    EXPECT_LT(size.y, room.h);
    EXPECT_NEAR(float(size.x) / float(size.y), 16. / 9, .01);
}

TEST(WindowSize, APictureThatTheProcessorDrawsSmallerHasTheScreensSizeWhenItIsRead) {
    Desk desk;
    desk.Show("right size=400,400 at=600,0: Sprite image=fill color=#FF0000");
    const glm::ivec2 size(2560, 1440);
    engine::Screen::Current().SetSize(size);
    const std::vector<std::uint32_t> pixels = desk.window.ReadPixels();
    ASSERT_EQ(pixels.size(), std::size_t(size.x * size.y));
    // The interface is 1920 wide, so at 2560 the square's centre at 600 lies 800 pixels right of
    // the middle, with some 267 red pixels to each side.
    EXPECT_EQ(pixels.at(std::size_t(size.y / 2 * size.x + size.x / 2 + 800)), 0xFF0000FF);
}
