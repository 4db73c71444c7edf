#pragma once
#include <string>

#include "engine/window/Atlas.h"

struct SDL_Window;

namespace ui {
class Interface;
struct Seen;
}  // namespace ui

namespace window {

/// Turns what is seen into triangles, in few batches: all of the look is one.
class Batches final : public ui::Painter {
public:
    struct Vertex {
        glm::vec2 at, texture;
        std::uint32_t color;
    };
    struct Batch {
        ui::ImagePointer image;  // none: the atlas
        std::size_t end;         // of its vertices
    };
    std::vector<Vertex> vertices;  // four for each rectangle
    std::vector<Batch> batches;

    void Collect(ui::Interface& interface, const glm::vec2& pixels);
    Atlas atlas;

private:
    void Draw(const ui::ImagePointer& image, float scale, const ui::Rect& part, const ui::Rect& place,
              const ui::Color& color) override;
    void Draw(const ui::Glyph& glyph, float size, const glm::vec2& at, const ui::Color& color) override;
    void Begin(const ui::Seen& seen);
    void Add(const ui::ImagePointer& image, ui::Rect place, ui::Rect texture, const ui::Color& color);

    glm::vec2 _pixels{0};
    float _perUnit = 1;  // pixels
    // Of the object that is being drawn:
    glm::mat4 _toPixels{1};
    float _scale = 1, _alpha = 1;
    bool _isUpright = true;  // then it is drawn on whole pixels, and clipped
    ui::Rect _clip;
};

/// A window, or with SDL_VIDEODRIVER=offscreen none. Draws the interface and hands it the fingers and keys.
class Window {
public:
    Window(ui::Interface& interface, const glm::ivec2& pixels);
    ~Window();
    /// False when the player closed it.
    bool TakeInput();
    void Draw(const ui::Color& background);
    void SavePicture(const std::string& path);
    const Batches& Drawn() const { return *_batches; }

private:
    void Upload(const ui::ImagePointer& image);
    glm::vec2 ToUnits(float x, float y) const;

    ui::Interface& _interface;
    glm::ivec2 _pixels;
    SDL_Window* _window = nullptr;
    void* _context = nullptr;
    unsigned _program = 0, _fields = 0, _buffer = 0, _corners = 0;
    std::size_t _capacity = 0;  // of the index buffer, in rectangles
    std::unique_ptr<Batches> _batches;
    std::uint64_t _drawnAt = ~0ull;
    std::map<std::weak_ptr<const ui::Image>, unsigned, std::owner_less<>> _textures;
};

}  // namespace window
