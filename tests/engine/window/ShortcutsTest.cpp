#include <dlfcn.h>

#include "engine/window/Libraries.h"
#include "engine/window/Window.h"
#include "support/Stage.h"

namespace {
/// A function of the SDL library that the window has loaded.
template <class Function> Function* Sdl(const char* name) {
    return reinterpret_cast<Function*>(dlsym(dlopen("libSDL2-2.0.so.0", RTLD_LAZY), name));
}

/// A window that takes events, without a display.
struct Desk : Stage {
    explicit Desk(const engine::Path& dataFolder = {}) : Stage(dataFolder) {
        setenv("SDL_VIDEODRIVER", "offscreen", true);
        window.Open("", true);
    }
    void Press(SDL_Keymod modifier, SDL_Scancode place, SDL_Keycode letter) {
        SDL_Event event{};
        event.key.type = SDL_KEYDOWN;
        event.key.state = SDL_PRESSED;
        event.key.keysym = {place, letter, Uint16(modifier), 0};
        Sdl<decltype(SDL_PushEvent)>("SDL_PushEvent")(&event);
        window.TakeInput();
    }
    window::Window& window = services.Create<window::Window>();
};
}  // namespace

TEST(WindowShortcuts, SelectAllAndPasteAlsoOnARussianKeyboard) {
    Desk desk;
    auto& input = *desk.Show("name: TextField text=old").Get<ui::TextInput>();
    desk.Get<ui::Interface>().Press(0, {0, 0});
    Sdl<decltype(SDL_SetClipboardText)>("SDL_SetClipboardText")("Marlow\n");
    desk.Press(KMOD_LCTRL, SDL_SCANCODE_A, SDLK_a);
    desk.Press(KMOD_LCTRL, SDL_SCANCODE_V, U'м');
    EXPECT_EQ(input.Text(), "Marlow");
}

TEST(WindowShortcuts, FullScreenIsRememberedForTheNextStart) {
    const TempFolder device;
    for (bool startsFull : {false, true, false}) {
        Desk desk(device.path);
        EXPECT_EQ(engine::Screen::Current().IsFullScreen(), startsFull);
        desk.Press(KMOD_LALT, SDL_SCANCODE_RETURN, SDLK_RETURN);
    }
}
