#include "engine/window/Frame.h"

namespace window {

bool Frame::Update(std::vector<engine::View> views, ui::Interface& interface) {
    engine::Extent changed = _world.Update(std::move(views));
    changed.Include(_interface.Update(interface, _format.pixels));
    if (changed.IsEmpty()) return false;

    const OnlyWithin part(changed, _picture);
    _world.CopyTo(_picture);
    _interface.Draw();
    return true;
}

}  // namespace window
