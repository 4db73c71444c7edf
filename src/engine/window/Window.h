#pragma once
#include "engine/Engine.h"
#include "engine/graphics/Screen.h"

struct SDL_WindowEvent;

namespace engine {
class Quality;
class World;
}  // namespace engine

namespace window {

/// Shows the world and the interface at the end of each frame, writes the pictures that were ordered, and hands on what
/// the player does.
class Window : public engine::Service {
public:
    Window();
    ~Window() override;
    /// The title is also the window's class. A window that is not shown needs no display, and draws only when a picture
    /// is requested. One that fits its display sets the screen's size; else the screen sets the window's. Throws a line
    /// that says what is missing.
    void Open(const std::string& title, bool isShown, bool fitsDisplay = false);
    void SetIcon(const ui::Image& icon);

    /// Whether the system names a display that one could be shown on.
    static bool IsDisplayThere();
    /// A box with an OK, for a program that has no window yet.
    static void ShowMessage(const std::string& title, const std::string& text);

    /// Before each frame. Closing it quits the game; putting it away pauses it; Alt+Enter switches full screen.
    void TakeInput();
    /// Draws now, and returns when the device has.
    void DrawAndWait();
    /// Throws if it cannot be written.
    void SavePicture(const engine::PictureOrder& order);
    /// What the player sees: red in the lowest byte, the upper row first.
    std::vector<std::uint32_t> ReadPixels(int scale = 1, bool isTransparent = false);

protected:
    void Dispose() override;

private:
    struct Parts;
    void TakeChange(const SDL_WindowEvent& change);
    void TakeFocus(bool hasFocus);
    void OnDraw();
    void Draw();
    void DrawPortraits();
    /// The size of the picture that the window shows, enlarged if need be.
    glm::ivec2 DrawnSize() const;

    engine::Inject<engine::Runtime> _runtime;
    engine::Inject<engine::Screen> _screen;
    engine::Inject<engine::Quality> _quality;
    engine::Inject<engine::World> _world;
    engine::Inject<ui::Interface> _interface;
    bool _isShown = false, _wasUncovered = false;
    std::unique_ptr<Parts> _parts;  // which keeps the libraries' headers out of this one
    std::optional<std::uint64_t> _drawnAt;
};

}  // namespace window
