#pragma once
#include "engine/window/world/ShadowPainter.h"

namespace window {

/// Draws views into any target, each piece with the cheapest shader that has what it needs.
class ViewPainter {
public:
    /// The preprocessor symbols that are defined in all shaders.
    void SetKeywords(const std::set<std::string>& keywords);
    /// Draws only within the part, which is counted from -1 to 1. If it is transparent, sky and background are left
    /// out.
    void Draw(const engine::View& view, const Target& target, const engine::Extent& part, bool isTransparent);
    /// After Draw: readies the shaders that the view's soldiers would need with a pattern or an outline, and changes no
    /// pixel. A driver compiles at the first draw, which would otherwise stall the frame in which one first appears.
    void WarmUpMaterials(const engine::View& view);

private:
    /// What a piece needs of its shader.
    struct Needs {
        engine::Shading shading;
        bool takesLamps = false, takesSceneryShadows = false, smoothsScenery = false, takesMovingShadows = false,
             smoothsMoving = false, hasPattern = false;
        auto operator<=>(const Needs&) const = default;
    };
    struct Variant {
        explicit Variant(const std::string& header);
        Program program;
        bool knowsView = false;
    };

    static Needs NeedsOf(const engine::Piece& piece, const engine::View& view, bool takesLamps);
    const Program& Use(const Needs& needs, const engine::View& view);
    std::string Header(const Needs& needs) const;
    void TellPattern(const Program& program, const engine::ClothPattern& pattern);
    void DrawSolid(const engine::View& view);
    void DrawUnseen(engine::Piece piece, engine::Shading shading, const engine::ClothPattern& pattern,
                    const engine::View& view);
    void DrawPiece(const engine::Piece& piece, const engine::View& view);

    std::set<std::string> _keywords;
    std::map<Needs, Variant> _variants;  // each is compiled when it is first needed
    Meshes _meshes;
    Twins<ui::Image, Texture> _masks;
    ShadowPainter _shadows{_meshes};
};

}  // namespace window
