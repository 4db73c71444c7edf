#include "engine/window/Surface.h"

#include "engine/interface/Hand.h"
#include "engine/interface/Interface.h"
#include "engine/interface/controls/DefaultField.h"

namespace window {

namespace {
constexpr glm::ivec2 USUAL_SIZE{1280, 720};

void Check(bool isGood, std::string_view what) {
    if (!isGood) throw std::runtime_error(fmt::format("{}: {}", what, SDL_GetError()));
}

/// Stores the new value, and returns whether it differs from the old one.
template <class T> bool Changes(T& value, const T& to) { return std::exchange(value, to) != to; }

std::string NameOfDevice() { return reinterpret_cast<const char*>(glGetString(GL_RENDERER)); }

bool IsSoftwareName(std::string name) {
    std::ranges::transform(name, name.begin(), [](unsigned char letter) { return char(std::tolower(letter)); });
    return std::ranges::any_of(std::array{"llvmpipe", "softpipe", "software", "swr"},
                               [&](const char* word) { return name.contains(word); });
}

/// Without its panels. Empty if it is gone, which SDL does not notice.
SDL_Rect RoomOnDisplay(int index) {
    SDL_Rect room;
    return SDL_GetDisplayUsableBounds(index, &room) == 0 ? room : SDL_Rect();
}

bool IsOnDisplay(const SDL_Point& point) {
    for (int index = 0; index < SDL_GetNumVideoDisplays(); ++index)
        if (const SDL_Rect room = RoomOnDisplay(index); SDL_PointInRect(&point, &room)) return true;
    return false;
}

/// The sides to which a held device may be turned. Without any, SDL would also turn the picture upright.
std::string LandscapesOf(const engine::Screen& screen) {
    const bool isLeft = screen.autorotateToLandscapeLeft, isRight = screen.autorotateToLandscapeRight;
    if (isLeft == isRight) return "LandscapeLeft LandscapeRight";
    return isLeft ? "LandscapeLeft" : "LandscapeRight";
}
}  // namespace

std::string Surface::DriversOfDisplays() {
    std::vector<std::string_view> drivers;
    for (auto [variable, driver] : {std::pair("DISPLAY", "x11"), std::pair("WAYLAND_DISPLAY", "wayland")})
        if (const char* display = std::getenv(variable); display && *display) drivers.push_back(driver);
    return fmt::format("{}", fmt::join(drivers, ","));
}

Surface::Video::Video(const std::string& title, bool isShown) {
    OpenSdl();
    // By its class a desktop groups the windows of a program, and names them.
    for (const char* variable : {"SDL_VIDEO_X11_WMCLASS", "SDL_VIDEO_WAYLAND_WMCLASS"})
        setenv(variable, title.c_str(), false);
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    SDL_SetHint(SDL_HINT_ORIENTATIONS, LandscapesOf(engine::Screen::Current()).c_str());
    // Left to itself, SDL would try every driver, and might end up with an invisible window.
    if (isShown) SDL_SetHint(SDL_HINT_VIDEODRIVER, DriversOfDisplays().c_str());
    else SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    Check(SDL_Init(SDL_INIT_VIDEO) == 0, "the display does not answer");
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
}

Surface::Surface(const std::string& title, const glm::ivec2& size, bool isShown)
    : _video(title, isShown),
      _window(SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x, size.y,
                               SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_HIDDEN),
              SDL_DestroyWindow),
      _context(_window ? SDL_GL_CreateContext(_window.get()) : nullptr, SDL_GL_DeleteContext),
      _size(size) {
    Check(bool(_context), "there is no OpenGL 3.3");
    OpenGl();
    _isSoftware = IsSoftwareName(NameOfDevice());
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

void Surface::Show(bool fitsDisplay) {
    if (fitsDisplay) FitDisplay(USUAL_FRAME_AND_PANEL);
    SDL_ShowWindow(_window.get());
    SDL_PumpEvents();
    Edges frame;  // only X11 tells, and not before the window is there
    if (fitsDisplay &&
        SDL_GetWindowBordersSize(_window.get(), &frame.top, &frame.left, &frame.bottom, &frame.right) == 0)
        FitDisplay(frame);
    SDL_GL_SwapWindow(_window.get());  // upon which every driver notices the window's new size
    _size = WindowSize();
}

void Surface::FitDisplay(const Edges& frame) {
    SDL_Rect room = RoomOnDisplay(SDL_GetWindowDisplayIndex(_window.get()));
    for (int index = 0; SDL_RectEmpty(&room) && index < SDL_GetNumVideoDisplays(); ++index) room = RoomOnDisplay(index);
    if (SDL_RectEmpty(&room)) return;
    const glm::ivec2 free(room.w - frame.left - frame.right, room.h - frame.top - frame.bottom);
    const float scale =
        std::min({float(free.x) / USUAL_SIZE.x, float(free.y) / USUAL_SIZE.y, _isSoftware ? 1 : INFINITY});
    const glm::ivec2 size = glm::max(glm::vec2(USUAL_SIZE) * scale, 1.f), corner = (free - size) / 2;
    SDL_SetWindowSize(_window.get(), size.x, size.y);
    SDL_SetWindowPosition(_window.get(), room.x + frame.left + corner.x, room.y + frame.top + corner.y);
}

void Surface::SetIcon(const ui::Image& icon) {
    std::vector<std::uint32_t> pixels = icon.pixels;
    const int height = int(pixels.size()) / icon.width;
    const std::unique_ptr<SDL_Surface, decltype(SDL_FreeSurface)> picture(
        SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), icon.width, height, 32, icon.width * 4,
                                           SDL_PIXELFORMAT_RGBA32),
        SDL_FreeSurface);
    if (picture) SDL_SetWindowIcon(_window.get(), picture.get());
}

void Surface::Describe(engine::Screen& screen) const {
    screen.graphicsDeviceName = NameOfDevice();
    const int display = std::max(SDL_GetWindowDisplayIndex(_window.get()), 0);
    SDL_DisplayMode mode;
    if (SDL_GetCurrentDisplayMode(display, &mode) == 0 && mode.refresh_rate > 0) screen.refreshRate = mode.refresh_rate;
    screen.resolutions.clear();
    for (int index = 0; index < SDL_GetNumDisplayModes(display); ++index)
        if (SDL_GetDisplayMode(display, index, &mode) == 0 && mode.refresh_rate > 0)
            screen.resolutions.push_back({mode.w, mode.h, double(mode.refresh_rate)});
}

void Surface::FillScreen() {
    SDL_GetWindowPosition(_window.get(), &_middleBefore.x, &_middleBefore.y);
    _middleBefore.x += int(WindowSize().x) / 2;
    _middleBefore.y += int(WindowSize().y) / 2;
    _wasMaximized = SDL_GetWindowFlags(_window.get()) & SDL_WINDOW_MAXIMIZED;
    SDL_SetWindowFullscreen(_window.get(), SDL_WINDOW_FULLSCREEN_DESKTOP);
}

/// The system gives the window its former size and place, also on a display that is gone.
void Surface::LeaveFullScreen() {
    SDL_SetWindowFullscreen(_window.get(), 0);
    if (!IsOnDisplay(_middleBefore)) FitDisplay(USUAL_FRAME_AND_PANEL);
    if (_wasMaximized) SDL_MaximizeWindow(_window.get());
}

void Surface::Follow(const engine::Screen& screen) {
    if (Changes(_isFullScreen, screen.IsFullScreen())) _isFullScreen ? FillScreen() : LeaveFullScreen();
    if (Changes(_size, screen.Size())) SDL_SetWindowSize(_window.get(), _size.x, _size.y);
    if (Changes(_verticalSyncCount, screen.verticalSyncCount)) SDL_GL_SetSwapInterval(_verticalSyncCount);
    const bool isCaptureChanged = Changes(_isCursorLocked, screen.isCursorLocked && _hasFocus);
    if (isCaptureChanged) SDL_SetRelativeMouseMode(SDL_bool(_isCursorLocked));
    if (Changes(_isCursorVisible, screen.isCursorVisible || !_hasFocus)) SDL_ShowCursor(_isCursorVisible);
    // Wayland leaves the cursor where it was captured.
    if (!isCaptureChanged || _isCursorLocked || !_hasFocus) return;
    const glm::ivec2 place = ToWindow(ui::Hand::Place());
    SDL_WarpMouseInWindow(_window.get(), place.x, place.y);
}

/// With keys, a letter may also begin a text in the default field. An on-screen keyboard comes only for a tapped field.
void Surface::SetTextInput(ui::Interface& interface) {
    const std::optional<ui::Rect> tapped = interface.TappedField();
    const bool isOn =
        SDL_HasScreenKeyboardSupport() ? tapped.has_value() : interface.IsTyping() || ui::DefaultField::Find(interface);
    const bool isCalled = Changes(_fieldTaps, interface.FieldTaps()) && tapped;
    if (isCalled) {
        const glm::ivec2 corner = ToWindow({tapped->min.x, tapped->max.y}),
                         end = ToWindow({tapped->max.x, tapped->min.y});
        const SDL_Rect place{corner.x, corner.y, end.x - corner.x, end.y - corner.y};
        SDL_SetTextInputRect(&place);
    }
    if (Changes(_isTextInputOn, isOn) || isCalled) isOn ? SDL_StartTextInput() : SDL_StopTextInput();
}

glm::vec2 Surface::WindowSize() const {
    glm::ivec2 size;
    SDL_GetWindowSize(_window.get(), &size.x, &size.y);
    return glm::max(size, 1);
}

glm::vec2 Surface::PictureSize() const {
    const glm::vec2 room = WindowSize() / glm::vec2(_size);
    return glm::round(glm::vec2(_size) * std::min(room.x, room.y));
}

glm::vec2 Surface::ToScreen(const glm::vec2& point) const {
    const glm::vec2 fromMiddle = (point - WindowSize() * .5f) / PictureSize();
    return glm::clamp(glm::vec2(.5f + fromMiddle.x, .5f - fromMiddle.y), 0.f, 1.f) * glm::vec2(_size);
}

glm::vec2 Surface::ToWindow(const glm::vec2& point) const {
    const glm::vec2 fromMiddle = engine::Screen::Current().ToPixels(point) / glm::vec2(_size) - .5f;
    return WindowSize() * .5f + glm::vec2(fromMiddle.x, -fromMiddle.y) * PictureSize();
}

void Surface::Present(Frame& frame) {
    const glm::ivec2 size = WindowSize();
    if (frame.IsAllNew() && frame.Format().pixels == size) {
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
        glViewport(0, 0, size.x, size.y);
        frame.Draw();
    } else {
        CopyFitted(frame.Picture());
    }
    SDL_GL_SwapWindow(_window.get());
}

void Surface::CopyFitted(const Target& picture) const {
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    if (PictureSize() != WindowSize()) {
        glClearColor(0, 0, 0, 1);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    picture.CopyInto((WindowSize() - PictureSize()) * .5f, PictureSize());
}

}  // namespace window
