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

/// Keeps a drawing of what the cameras see, at the quality's scale.
class WorldPainter {
public:
    WorldPainter(const PictureFormat& format, ViewPainter& painter);
    /// Draws anew only the part of the picture that has changed, and returns it.
    engine::Extent Update(std::vector<engine::View> views);
    /// Copies it over the target that is in use: at the picture's size, and with smooth edges.
    void Copy();

private:
    engine::Extent ChangedPart(const std::vector<engine::View>& views) const;
    void DrawViews(const engine::Extent& part);

    PictureFormat _format;
    ViewPainter& _painter;
    Program _edgeFilter;
    VertexArray _noVertices;
    Target _drawn;
    std::optional<std::vector<engine::View>> _shown;
};

}  // namespace window
