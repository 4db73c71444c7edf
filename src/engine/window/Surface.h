#pragma once
#include <glm/vec2.hpp>
#include <memory>
#include <string>

#include "engine/graphics/Screen.h"
#include "engine/window/Frame.h"

namespace window {

/// The system's window with its OpenGL context, which is current while the surface exists.
class Surface {
public:
    /// SDL's names of those displays that the environment names, between commas.
    static std::string DriversOfDisplays();

    /// Throws with one line that says what is missing.
    Surface(const std::string& title, const glm::ivec2& size, bool isShown);
    /// With `fitsDisplay` the window becomes the largest of 16:9 for which its display has room, frame and all. Where
    /// the processor draws, it stays at 1280x720 or less.
    void Show(bool fitsDisplay);
    void SetIcon(const ui::Image& icon);
    /// Whether the processor draws, since there is no graphics card or no driver for it.
    bool IsSoftware() const { return _isSoftware; }
    /// Sets the screen's facts about the display that the window is on.
    void Describe(engine::Screen& screen) const;
    /// Applies the game's changes of the screen to the window.
    void Follow(const engine::Screen& screen);
    /// Text input is on only for a text field: an input method would swallow the keys of a battle.
    void SetTextInput(ui::Interface& interface);
    /// The cursor is captured only while the window has the focus.
    void NoteFocus(bool hasFocus) { _hasFocus = hasFocus; }
    bool HasFocus() const { return _hasFocus; }
    bool IsCursorLocked() const { return _isCursorLocked; }
    /// The player or the system has given it this size.
    void NoteSize(const glm::ivec2& size) { _size = size; }
    /// Where the window could not take the screen's size, the picture is fitted into it, between black bars.
    void Present(Frame& frame);
    /// From a point counted from the window's upper left corner to the screen's pixels. One on a black bar counts as
    /// one at the picture's edge.
    glm::vec2 ToScreen(const glm::vec2& point) const;
    glm::vec2 WindowSize() const;

private:
    struct Video {
        Video(const std::string& title, bool isShown);
        ~Video() { SDL_Quit(); }
    };

    /// What the system draws around a window, in pixels.
    struct Edges {
        int top = 0, left = 0, bottom = 0, right = 0;
    };
    /// For a display that tells of neither.
    static constexpr Edges USUAL_FRAME_AND_PANEL{80, 0, 0, 0};

    void FitDisplay(const Edges& frame);
    void FillScreen();
    void LeaveFullScreen();
    void CopyFitted(const Target& picture) const;
    glm::vec2 PictureSize() const;
    /// From a point of the interface to one counted from the window's upper left corner.
    glm::vec2 ToWindow(const glm::vec2& point) const;

    Video _video;
    std::unique_ptr<SDL_Window, decltype(SDL_DestroyWindow)> _window;
    std::unique_ptr<void, decltype(SDL_GL_DeleteContext)> _context;
    glm::ivec2 _size;
    bool _isSoftware = false;
    bool _isFullScreen = false, _isCursorLocked = false, _isCursorVisible = true;
    bool _hasFocus = true, _isTextInputOn = true;  // SDL starts with it on
    bool _wasMaximized = false;                    // before it filled the screen
    SDL_Point _middleBefore{};                     // of the window, on the desktop
    int _verticalSyncCount = -1;
    int _fieldTaps = 0;  // for which the on-screen keyboard was called
};

}  // namespace window
