#include "engine/window/Frame.h"

namespace window {

bool Frame::Update(std::vector<engine::View> views, ui::Interface& interface) {
    engine::Extent changed = _world.Update(std::move(views));
    // Not every device can copy samples into a window.
    _isAllNew = changed == engine::View::WHOLE_PICTURE && _format.edges != engine::EdgeSmoothing::Sampled;
    changed.Include(_interface.Update(interface, _format.pixels));
    _outdated.Include(changed);
    return !changed.IsEmpty();
}

void Frame::Draw() {
    _world.Copy();
    _interface.Draw();
}

const Target& Frame::Picture() {
    if (_outdated.IsEmpty()) return _picture;
    _picture.Use();
    const OnlyWithin part(std::exchange(_outdated, {}), _picture);
    Draw();
    return _picture;
}

}  // namespace window
