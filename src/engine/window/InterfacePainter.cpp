#include "engine/window/InterfacePainter.h"

#include "engine/window/Shaders.h"

namespace window {

namespace {
constexpr std::size_t CORNERS = 4;
constexpr std::array<std::uint32_t, 6> TWO_TRIANGLES{0, 1, 2, 0, 2, 3};

std::unique_ptr<Texture> Upload(const ui::Image& image) {
    return std::make_unique<Texture>(glm::ivec2(image.width, int(image.pixels.size()) / image.width),
                                     image.pixels.data());
}
}  // namespace

InterfacePainter::InterfacePainter()
    : _program(shaders::INTERFACE_VERTEX, shaders::INTERFACE_FRAGMENT),
      _geometry(sizeof(Batches::Vertex), {{2, GL_FLOAT, offsetof(Batches::Vertex, at)},
                                          {2, GL_FLOAT, offsetof(Batches::Vertex, texture)},
                                          {4, GL_UNSIGNED_BYTE, offsetof(Batches::Vertex, color)}}) {}

void InterfacePainter::Draw(ui::Interface& interface, const glm::ivec2& pixels) {
    const auto now = std::pair(engine::SceneObject::Changes(), pixels);
    if (std::exchange(_collectedFor, now) != now) Collect(interface, pixels);

    _program.Use();
    _program.Set("pixels", glm::vec2(pixels));
    glEnable(GL_BLEND);
    std::size_t drawn = 0;
    for (const Batches::Batch& batch : _batches.batches) {
        if (batch.image) _pictures.Of(batch.image, Upload).Use();
        else _batches.atlas.Use();
        const std::size_t end = batch.end / CORNERS * TWO_TRIANGLES.size();
        _geometry.Draw(drawn, end - drawn);
        drawn = end;
    }
    glDisable(GL_BLEND);
}

void InterfacePainter::Collect(ui::Interface& interface, const glm::ivec2& pixels) {
    _batches.Collect(interface, pixels);
    _pictures.DropUnused();
    _geometry.SetVertices(std::as_bytes(std::span(_batches.vertices)), GL_STREAM_DRAW);

    const std::size_t rectangles = _batches.vertices.size() / CORNERS;
    if (rectangles <= _capacity) return;
    _capacity = 2 * rectangles;
    std::vector<std::uint32_t> indices;
    for (std::uint32_t first = 0; first < _capacity * CORNERS; first += CORNERS)
        for (std::uint32_t corner : TWO_TRIANGLES) indices.push_back(first + corner);
    _geometry.SetIndices(indices);
}

}  // namespace window
