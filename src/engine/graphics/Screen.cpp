#include "engine/graphics/Screen.h"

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

double Screen::SecondsPerFrame() const {
    if (verticalSyncCount > 0) return verticalSyncCount / refreshRate;
    return 1 / (targetFrameRate > 0 ? targetFrameRate : refreshRate);
}

}  // namespace engine
