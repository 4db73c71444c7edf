#pragma once
#include "engine/window/InterfacePainter.h"
#include "engine/window/WorldPainter.h"

namespace window {

/// The picture of the world with the interface over it. Only the part that has changed is drawn anew.
class Frame {
public:
    explicit Frame(const PictureFormat& format) : _format(format), _world(format), _picture(format.pixels, false) {}
    const PictureFormat& Format() const { return _format; }

    /// False if it stays as it was.
    bool Update(std::vector<engine::View> views, ui::Interface& interface);
    const Target& Picture() const { return _picture; }
    /// Red in the lowest byte, the upper row first.
    std::vector<std::uint32_t> ReadPixels() const;

private:
    PictureFormat _format;
    WorldPainter _world;
    InterfacePainter _interface;
    Target _picture;
};

}  // namespace window
