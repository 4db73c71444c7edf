#pragma once
#include "engine/window/InterfacePainter.h"
#include "engine/window/WorldPainter.h"

namespace window {

/// The picture of the world with the interface over it.
class Frame {
public:
    Frame(const PictureFormat& format, ViewPainter& painter)
        : _format(format), _world(format, painter), _picture(format.pixels, false) {}
    const PictureFormat& Format() const { return _format; }

    /// False if it stays as it was.
    bool Update(std::vector<engine::View> views, ui::Interface& interface);
    /// Whether the last update has changed so much that drawing it where it is shown costs less than a copy of it.
    bool IsAllNew() const { return _isAllNew; }
    /// Over the target that is in use, which must be as large.
    void Draw();
    /// Only the part that has changed since the last call is drawn anew.
    const Target& Picture();
    /// Red in the lowest byte, the upper row first.
    std::vector<std::uint32_t> ReadPixels() { return Picture().ReadPixels(_format.isTransparent); }

private:
    PictureFormat _format;
    WorldPainter _world;
    InterfacePainter _interface;
    Target _picture;
    engine::Extent _outdated;  // the part of the picture that has changed since it was drawn
    bool _isAllNew = false;
};

}  // namespace window
