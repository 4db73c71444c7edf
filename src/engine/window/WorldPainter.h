#pragma once
#include "engine/graphics/Quality.h"
#include "engine/window/world/ViewPainter.h"

namespace window {

/// The properties of a picture. A change of any of them needs a new picture.
struct PictureFormat {
    glm::ivec2 pixels;
    float drawingScale;
    engine::EdgeSmoothing edges;
    std::set<std::string> keywords;
    bool isTransparent;  // then skies and backgrounds are left out
    bool operator==(const PictureFormat&) const = default;
};

/// Keeps a picture of what the cameras see.
class WorldPainter {
public:
    WorldPainter(const PictureFormat& format, ViewPainter& painter);
    /// Draws anew only the part of the picture that has changed, and returns it.
    engine::Extent Update(std::vector<engine::View> views);
    const Target& Picture() const { return _finished ? *_finished : _drawn; }

private:
    engine::Extent ChangedPart(const std::vector<engine::View>& views) const;
    void DrawViews(const engine::Extent& part);
    void Finish(const engine::Extent& part);

    PictureFormat _format;
    ViewPainter& _painter;
    Program _edgeFilter;
    VertexArray _noVertices;
    Target _drawn;
    std::optional<Target> _finished;  // at the screen's size and with smooth edges, unless the drawn one is all that
    std::optional<std::vector<engine::View>> _shown;
};

}  // namespace window
