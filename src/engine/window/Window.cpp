#include "engine/window/Window.h"

#include <png.h>

#include <glm/packing.hpp>

#include "engine/graphics/World.h"
#include "engine/interface/Interface.h"
#include "engine/window/Devices.h"
#include "engine/window/InterfacePainter.h"
#include "engine/window/Surface.h"
#include "engine/window/WorldPainter.h"

using namespace engine;

namespace window {

namespace {
constexpr int LARGEST_PICTURE = 8192;  // pixels along a side

WorldPainter::Format FormatFor(const glm::ivec2& pixels, const Quality& quality, bool isTransparent) {
    return {pixels, quality.InForce().drawingScale, quality.InForce().edges, quality.Keywords(), isTransparent};
}

/// Blending leaves colours multiplied by their alpha; files hold them plain.
std::uint32_t Plain(std::uint32_t pixel) {
    const glm::vec4 color = glm::unpackUnorm4x8(pixel);
    return color.a == 0 ? 0 : glm::packUnorm4x8({glm::vec3(color) / color.a, color.a});
}
}  // namespace

struct Window::Parts {
    Parts(const std::string& title, const glm::ivec2& size, bool isShown) : surface(title, size, isShown) {}

    Surface surface;
    Owned<Devices> devices;
    InterfacePainter interface;
    std::optional<WorldPainter> world;
};

Window::Window() = default;
Window::~Window() = default;

bool Window::IsDisplayThere() {
    return std::ranges::any_of(std::array{"DISPLAY", "WAYLAND_DISPLAY"}, [](const char* variable) {
        const char* value = std::getenv(variable);
        return value && *value;
    });
}

void Window::Open(const std::string& title, bool isShown) {
    _parts = std::make_unique<Parts>(title, _screen->Size(), isShown);
    _isShown = isShown;
    _parts->surface.Describe(*_screen);
    if (_isShown) _parts->devices = Owned(_runtime->services.Create<Devices>());
    FrameLoop::Current().onDraw.Add(On<&Window::OnDraw>(this));
}

void Window::Dispose() { _parts.reset(); }

void Window::TakeInput() {
    for (SDL_Event event; _isShown && SDL_PollEvent(&event);) {
        _parts->devices->Take(event);
        if (event.type == SDL_QUIT) _runtime->Quit();
        if (event.type != SDL_WINDOWEVENT) continue;
        switch (event.window.event) {
            case SDL_WINDOWEVENT_EXPOSED: _drawnAt.reset(); break;
            case SDL_WINDOWEVENT_FOCUS_GAINED: _screen->onFocus.Raise(true); break;
            case SDL_WINDOWEVENT_FOCUS_LOST: _screen->onFocus.Raise(false); break;
            case SDL_WINDOWEVENT_MINIMIZED: _runtime->SetPaused(true); break;
            case SDL_WINDOWEVENT_MAXIMIZED:
            case SDL_WINDOWEVENT_RESTORED: _runtime->SetPaused(false); break;
            case SDL_WINDOWEVENT_SIZE_CHANGED:
                _screen->SetSize({event.window.data1, event.window.data2});
                _parts->surface.NoteSize(_screen->Size());
                break;
        }
    }
}

void Window::OnDraw() {
    for (const PictureOrder& order : _screen->TakePictureOrders())
        Guard(*this, "SavePicture", [&] { SavePicture(order); });
    if (!_isShown) return;
    _parts->surface.Follow(*_screen);
    if (std::exchange(_drawnAt, SceneObject::Changes()) != SceneObject::Changes()) Draw();
}

void Window::Draw() {
    const WorldPainter::Format format = FormatFor(_screen->Size(), *_quality, false);
    if (!_parts->world || !_parts->world->Fits(format)) _parts->world.emplace(format);
    _parts->world->Update(_world->Views());
    _parts->world->Picture().CopyTo(nullptr);
    _parts->interface.Draw(*_interface, _screen->Size());
    _parts->surface.Present();
}

void Window::DrawAndWait() {
    Draw();
    glFinish();
}

std::vector<std::uint32_t> Window::ReadPixels(int scale, bool isTransparent) {
    const glm::ivec2 size = _screen->Size() * scale;
    const WorldPainter::Format format = FormatFor(size, *_quality, isTransparent);
    std::optional<WorldPainter> other;
    std::optional<WorldPainter>& world = scale == 1 && !isTransparent ? _parts->world : other;
    if (!world || !world->Fits(format)) world.emplace(format);
    world->Update(_world->Views());

    const Target picture(size, false);
    world->Picture().CopyTo(&picture);
    picture.Use();
    _parts->interface.Draw(*_interface, size);
    std::vector<std::uint32_t> pixels(std::size_t(size.x) * std::size_t(size.y));
    glReadPixels(0, 0, size.x, size.y, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    for (auto upper = pixels.begin(), lower = pixels.end() - size.x; upper < lower; upper += size.x, lower -= size.x)
        std::swap_ranges(upper, upper + size.x, lower);
    if (isTransparent) std::ranges::transform(pixels, pixels.begin(), Plain);
    return pixels;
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
