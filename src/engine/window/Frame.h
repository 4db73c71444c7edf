#pragma once
#include "engine/window/InterfacePainter.h"
#include "engine/window/WorldPainter.h"

namespace window {

/// The picture of the world with the interface over it. Only the part that has changed is drawn anew.
class Frame {
public:
    Frame(const PictureFormat& format, ViewPainter& painter)
        : _format(format), _world(format, painter), _picture(format.pixels, false) {}
    const PictureFormat& Format() const { return _format; }

    /// False if it stays as it was.
    bool Update(std::vector<engine::View> views, ui::Interface& interface);
    /// To be called when the pixels of this image have changed.
    void Renew(const ui::ImagePointer& image) { _interface.Renew(image); }
    const Target& Picture() const { return _picture; }
    /// Red in the lowest byte, the upper row first.
    std::vector<std::uint32_t> ReadPixels() const { return _picture.ReadPixels(_format.isTransparent); }

private:
    PictureFormat _format;
    WorldPainter _world;
    InterfacePainter _interface;
    Target _picture;
};

}  // namespace window
