#pragma once
#include "engine/graphics/Quality.h"
#include "engine/graphics/View.h"
#include "engine/window/GlObjects.h"

namespace window {

/// Keeps a picture of what the cameras see, and draws anew only the part of it that has changed.
class WorldPainter {
public:
    /// What it is made for; for anything else another one is needed.
    struct Format {
        glm::ivec2 pixels;
        float drawingScale;
        engine::EdgeSmoothing edges;
        std::set<std::string> keywords;
        bool isTransparent;  // then it leaves out skies and backgrounds
        bool operator==(const Format&) const = default;
    };

    explicit WorldPainter(const Format& format);
    bool Fits(const Format& format) const { return format == _format; }
    /// False if the picture stays as it was.
    bool Update(std::vector<engine::View> views);
    const Target& Picture() const { return _finished ? *_finished : _drawn; }

private:
    engine::Extent ChangedPart(const std::vector<engine::View>& views) const;
    void Draw(const engine::View& view);
    void DrawSolids(const engine::View& view);
    void DrawShadows(const engine::View& view);
    void DrawPiece(const engine::Piece& piece);
    void DrawMesh(const engine::Piece& piece);
    void Finish();

    Format _format;
    Program _world, _shadow, _edgeFilter;
    VertexArray _noVertices;
    Target _drawn;
    std::optional<Target> _finished;  // at the screen's size and with smooth edges, unless the drawn one is all that
    Twins<engine::Mesh, Geometry> _geometries;
    std::optional<std::vector<engine::View>> _shown;
};

}  // namespace window
