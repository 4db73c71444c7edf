#include "engine/window/Window.h"

#include <malloc.h>
#include <png.h>

#include "engine/graphics/World.h"
#include "engine/interface/Interface.h"
#include "engine/window/Devices.h"
#include "engine/window/Frame.h"
#include "engine/window/Surface.h"
#include "engine/window/world/PicturePainter.h"

using namespace engine;

namespace window {

namespace {
constexpr int LARGEST_PICTURE = 8192;  // pixels along a side
/// Software drawing frees its buffers in each frame; given back to the system, they would be faulted in again.
constexpr int MEMORY_KEPT = 128 << 20;
/// Each heap keeps so much, and by default each worker gets a heap of its own.
constexpr int HEAPS = 2;
/// A processor draws no more than this in time; a larger picture is an enlarged one.
constexpr float MOST_PIXELS_IN_SOFTWARE = 1920 * 1080;
/// Mesa's name for it in the environment.
constexpr auto DRAW_IN_SOFTWARE = "LIBGL_ALWAYS_SOFTWARE";
constexpr std::string_view FULL_SCREEN_KEY = "WindowIsFullScreen";

PictureFormat FormatFor(const glm::ivec2& pixels, const Quality& quality, bool isTransparent) {
    return {pixels, quality.InForce().drawingScale, quality.InForce().edges, quality.Keywords(), isTransparent};
}

bool IsAltEnter(const SDL_Event& event) {
    return event.type == SDL_KEYDOWN && event.key.keysym.scancode == SDL_SCANCODE_RETURN &&
           (event.key.keysym.mod & KMOD_ALT);
}

/// Switches between window and full screen, and remembers the choice for the next start.
void SwitchFullScreen(Screen& screen) {
    screen.SetFullScreen(!screen.IsFullScreen());
    Preferences::Current().SetInt(FULL_SCREEN_KEY, screen.IsFullScreen());
    Preferences::Current().Save();
}
}  // namespace

struct Window::Parts {
    Parts(const std::string& title, const glm::ivec2& size, bool isShown) : surface(title, size, isShown) {}

    Surface surface;
    Owned<Devices> devices;
    ViewPainter painter;
    PicturePainter pictures{painter};
    std::optional<Frame> frame;
};

Window::Window() = default;
Window::~Window() = default;

bool Window::IsDisplayThere() { return !Surface::DriversOfDisplays().empty(); }

void Window::ShowMessage(const std::string& title, const std::string& text) {
    OpenSdl();
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, title.c_str(), text.c_str(), nullptr);
}

void Window::Open(const std::string& title, bool isShown, bool fitsDisplay) {
    if (isShown && !IsDisplayThere() && !std::getenv("SDL_VIDEODRIVER"))
        throw std::runtime_error("there is no display to open a window on");
    mallopt(M_TRIM_THRESHOLD, MEMORY_KEPT);
    mallopt(M_ARENA_MAX, HEAPS);
    try {
        _parts = std::make_unique<Parts>(title, _screen->Size(), isShown);
    } catch (const std::runtime_error&) {
        // The driver of an old graphics card has no OpenGL 3.3, so the processor draws.
        if (std::getenv(DRAW_IN_SOFTWARE)) throw;
        setenv(DRAW_IN_SOFTWARE, "1", true);
        const Finally forget([] { unsetenv(DRAW_IN_SOFTWARE); });  // a browser that the game opens has its own driver
        _parts = std::make_unique<Parts>(title, _screen->Size(), isShown);
    }
    _isShown = isShown;
    if (_isShown) _parts->surface.Show(fitsDisplay);
    if (_isShown && fitsDisplay) _screen->SetSize(_parts->surface.WindowSize());
    if (_isShown && Preferences::Current().GetInt(FULL_SCREEN_KEY) == 1) _screen->SetFullScreen(true);
    _parts->surface.Describe(*_screen);
    if (_isShown) _parts->devices = Owned(_runtime->services.Create<Devices>(_parts->surface));
    _screen->readPixels = On(this, [this](std::vector<std::uint32_t>& pixels) { pixels = ReadPixels(); });
    FrameLoop::Current().onDraw.Add(On<&Window::OnDraw>(this));
}

void Window::SetIcon(const ui::Image& icon) { _parts->surface.SetIcon(icon); }

void Window::Dispose() { _parts.reset(); }

void Window::TakeInput() {
    for (SDL_Event event; _isShown && SDL_PollEvent(&event);) {
        if (event.type == SDL_QUIT) _runtime->Quit();
        else if (event.type == SDL_WINDOWEVENT) TakeChange(event.window);
        else if (!IsAltEnter(event)) _parts->devices->Take(event);
        else if (!event.key.repeat) SwitchFullScreen(*_screen);
    }
    if (_isShown) _parts->devices->EndFrame();
}

void Window::TakeFocus(bool hasFocus) {
    _parts->surface.NoteFocus(hasFocus);
    _parts->devices->NoteFocus(hasFocus);
    _runtime->onFocus.Raise(hasFocus);
}

void Window::TakeChange(const SDL_WindowEvent& change) {
    switch (change.event) {
        case SDL_WINDOWEVENT_EXPOSED: _wasUncovered = true; return;
        case SDL_WINDOWEVENT_FOCUS_GAINED: return TakeFocus(true);
        case SDL_WINDOWEVENT_FOCUS_LOST: return TakeFocus(false);
        case SDL_WINDOWEVENT_DISPLAY_CHANGED: return _parts->surface.Describe(*_screen);
        case SDL_WINDOWEVENT_MINIMIZED: return _runtime->SetPaused(true);
        case SDL_WINDOWEVENT_MAXIMIZED:
        case SDL_WINDOWEVENT_RESTORED: return _runtime->SetPaused(false);
        case SDL_WINDOWEVENT_SIZE_CHANGED:
            _screen->SetSize({change.data1, change.data2});
            return _parts->surface.NoteSize(_screen->Size());
        default: return;
    }
}

void Window::OnDraw() {
    for (const PictureOrder& order : _screen->TakePictureOrders())
        Guard(*this, "SavePicture", [&] { SavePicture(order); });
    if (!_isShown || Time().isPaused) return;
    _parts->surface.Follow(*_screen);
    _parts->surface.SetTextInput(*_interface);
    if (std::exchange(_drawnAt, SceneObject::Changes()) != SceneObject::Changes() || _wasUncovered) Draw();
}

void Window::DrawPortraits() {
    _parts->painter.SetKeywords(_quality->Keywords());
    for (const PictureJob& job : _world->TakePictureJobs()) _parts->pictures.Paint(job);
}

glm::ivec2 Window::DrawnSize() const {
    const glm::vec2 size = _screen->Size();
    if (!_isShown || !_parts->surface.IsSoftware()) return size;
    return glm::round(size * std::min(std::sqrt(MOST_PIXELS_IN_SOFTWARE / (size.x * size.y)), 1.f));
}

void Window::Draw() {
    DrawPortraits();
    const PictureFormat format = FormatFor(DrawnSize(), *_quality, false);
    std::optional<Frame>& frame = _parts->frame;
    if (!frame || frame->Format() != format) frame.emplace(format, _parts->painter);
    const bool hasChanged = frame->Update(_world->Views(), *_interface);
    if (std::exchange(_wasUncovered, false) || hasChanged) _parts->surface.Present(*frame);
}

void Window::DrawAndWait() {
    Draw();
    glFinish();
}

std::vector<std::uint32_t> Window::ReadPixels(int scale, bool isTransparent) {
    if (scale == 1 && !isTransparent && DrawnSize() == _screen->Size()) {
        Draw();
        return _parts->frame->ReadPixels();
    }
    DrawPortraits();
    Frame frame(FormatFor(_screen->Size() * scale, *_quality, isTransparent), _parts->painter);
    frame.Update(_world->Views(), *_interface);
    return frame.ReadPixels();
}

void Window::SavePicture(const PictureOrder& order) {
    const int scale =
        std::max(std::min(order.scale, LARGEST_PICTURE / std::max(_screen->Width(), _screen->Height())), 1);
    const std::vector<std::uint32_t> pixels = ReadPixels(scale, order.isTransparent);
    png_image file{};
    file.version = PNG_IMAGE_VERSION;
    file.width = unsigned(_screen->Width() * scale);
    file.height = unsigned(_screen->Height() * scale);
    file.format = PNG_FORMAT_RGBA;
    if (!png_image_write_to_file(&file, order.file.c_str(), 0, pixels.data(), 0, nullptr))
        throw std::runtime_error(fmt::format("cannot write {}: {}", order.file.string(), file.message));
}

}  // namespace window
