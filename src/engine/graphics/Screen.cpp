#include "engine/graphics/Screen.h"

#include "engine/interface/look/Image.h"

#include "engine/interface/Interface.h"

namespace engine {

void Screen::SetSize(const glm::ivec2& size) {
    const glm::ivec2 usable = glm::max(size, 1);
    if (std::exchange(_size, usable) == usable) return;
    _interface->SetPixels(_size);
    SceneObject::NoteChange();
    onResize.Raise();
}

void Screen::SetResolution(int width, int height, bool isFullScreen) {
    SetFullScreen(isFullScreen);
    SetSize({width, height});
}

glm::vec2 Screen::ToInterface(const glm::vec2& pixel) const {
    return (pixel / glm::vec2(_size) - .5f) * _interface->Size();
}

glm::vec2 Screen::ToPixels(const glm::vec2& point) const {
    return (point / _interface->Size() + .5f) * glm::vec2(_size);
}

ui::ImagePointer Screen::ReadPixels() const {
    constexpr std::uint32_t BLACK = 0xFF000000;
    std::vector<std::uint32_t> pixels(std::size_t(_size.x) * std::size_t(_size.y), BLACK);
    readPixels(pixels);
    return ui::Image::FromPixels("screenshot", _size.x, std::move(pixels));
}

double Screen::SecondsPerFrame() const {
    if (verticalSyncCount > 0) return verticalSyncCount / refreshRate;
    return 1 / (targetFrameRate > 0 ? targetFrameRate : refreshRate);
}

}  // namespace engine
