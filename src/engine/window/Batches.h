#pragma once
#include "engine/window/Atlas.h"
#include "engine/window/SmallPictures.h"

namespace ui {
class Interface;
struct Seen;
}  // namespace ui

namespace window {

/// Turns what is seen of the interface into triangles, in few batches: all of the look is one, and all small pictures.
class Batches final : public ui::Painter {
public:
    struct Vertex {
        glm::vec2 at, texture;
        std::uint32_t color;
        bool operator==(const Vertex&) const = default;
    };
    enum class Source { Look, SmallPictures, Picture };
    struct Batch {
        Source source;
        ui::ImagePointer picture;  // if that is the source
        std::size_t end;           // of its vertices
        bool HasSourceOf(const Batch& other) const { return source == other.source && picture == other.picture; }
    };
    void Collect(ui::Interface& interface, const glm::vec2& pixels);
    /// Changes when a texture was full and has been emptied.
    int Generation() const { return atlas.Generation() + smallPictures.Generation(); }

    std::vector<Vertex> vertices;  // four for each rectangle
    std::vector<Batch> batches;
    Atlas atlas;
    SmallPictures smallPictures;

private:
    void Draw(const ui::ImagePointer& image, float scale, const ui::Rect& part, const ui::Rect& place,
              const ui::Color& color) override;
    void Draw(const ui::Glyph& glyph, float size, const glm::vec2& at, const ui::Color& color) override;
    void Begin(const ui::Seen& seen);
    void Add(const Batch& batch, ui::Rect place, ui::Rect texture, const ui::Color& color);
    void AddTurned(std::vector<Vertex> outline);
    void AddTurnedFill(const ui::Rect& place, const Vertex& fill);

    glm::vec2 _pixels{0};
    float _perUnit = 1;  // pixels
    // Of the object that is being drawn:
    glm::mat4 _toPixels{1};
    float _scale = 1, _alpha = 1;
    bool _isUpright = true;  // then it is drawn on whole pixels
    ui::Rect _clip;
};

}  // namespace window
