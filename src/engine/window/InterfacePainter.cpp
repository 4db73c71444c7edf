#include "engine/window/InterfacePainter.h"

#include "engine/graphics/View.h"
#include "engine/window/Shaders.h"

namespace window {

namespace {
constexpr std::size_t CORNERS = 4;
constexpr std::array<std::uint32_t, 6> TWO_TRIANGLES{0, 1, 2, 0, 2, 3};

/// Whether one of the rectangles shows the picture with fewer pixels than it has there.
bool IsShownSmaller(std::span<const Batches::Vertex> rectangles, const ui::Image& picture) {
    constexpr float TOLERANCE = 1.01f;
    const glm::vec2 size(picture.width, picture.pixels.size() / std::size_t(picture.width));
    const auto isShorter = [&](const Batches::Vertex& from, const Batches::Vertex& to) {
        return glm::length((to.texture - from.texture) * size) > glm::length(to.at - from.at) * TOLERANCE;
    };
    for (std::size_t first = 0; first < rectangles.size(); first += CORNERS)
        if (isShorter(rectangles[first], rectangles[first + 1]) ||
            isShorter(rectangles[first + 1], rectangles[first + 2]))
            return true;
    return false;
}

/// Around the rectangles between those that both lists begin with and those that both end with.
engine::Extent AroundDifferences(std::span<const Batches::Vertex> before, std::span<const Batches::Vertex> now,
                                 const glm::vec2& pixels) {
    auto sameAtStart = [](auto&& one, auto&& other) {
        return std::size_t(std::ranges::mismatch(one, other).in1 - one.begin()) / CORNERS * CORNERS;
    };
    const std::size_t start = sameAtStart(before, now);
    before = before.subspan(start);
    now = now.subspan(start);
    const std::size_t end = sameAtStart(before | std::views::reverse, now | std::views::reverse);

    engine::Extent around;
    for (std::span<const Batches::Vertex> list : {before, now})
        for (const Batches::Vertex& vertex : list.first(list.size() - end))
            around.Include(glm::vec3(vertex.at / pixels * 2.f - 1.f, 0));
    return around;
}
}  // namespace

InterfacePainter::InterfacePainter()
    : _program(shaders::INTERFACE_VERTEX, shaders::INTERFACE_FRAGMENT),
      _geometry(sizeof(Batches::Vertex), {{2, GL_FLOAT, offsetof(Batches::Vertex, at)},
                                          {2, GL_FLOAT, offsetof(Batches::Vertex, texture)},
                                          {4, GL_UNSIGNED_BYTE, offsetof(Batches::Vertex, color)}}) {}

engine::Extent InterfacePainter::Update(ui::Interface& interface, const glm::vec2& pixels) {
    const std::vector<Batches::Vertex> vertices = _batches.vertices;
    const std::vector<Batches::Batch> batches = _batches.batches;
    const int generation = _batches.Generation();
    _batches.Collect(interface, pixels);
    if (auto unused = _pictures.DropUnused()) _spare = std::move(unused);
    _program.Use();
    _program.Set("pixels", pixels);

    engine::Extent changed = AroundDifferences(vertices, _batches.vertices, pixels);
    if (generation != _batches.Generation() ||
        !std::ranges::equal(batches, _batches.batches, &Batches::Batch::HasSourceOf))
        changed = engine::View::WHOLE_PICTURE;
    if (!changed.IsEmpty()) UploadVertices();
    return changed;
}

void InterfacePainter::Draw() {
    _program.Use();
    glEnable(GL_BLEND);
    std::size_t drawn = 0;
    for (const Batches::Batch& batch : _batches.batches) {
        switch (batch.source) {
            case Batches::Source::Look: _batches.atlas.Use(); break;
            case Batches::Source::SmallPictures: _batches.smallPictures.Use(); break;
            case Batches::Source::Picture: UsePicture(batch, drawn); break;
        }
        const std::size_t end = batch.end / CORNERS * TWO_TRIANGLES.size();
        _geometry.Draw(drawn, end - drawn);
        drawn = end;
    }
    glDisable(GL_BLEND);
}

void InterfacePainter::UsePicture(const Batches::Batch& batch, std::size_t firstIndex) {
    const std::size_t first = firstIndex / TWO_TRIANGLES.size() * CORNERS;
    Texture& texture = _pictures.Of(batch.picture, [this](const ui::Image& image) { return Upload(image); });
    texture.Use();
    if (IsShownSmaller(std::span(_batches.vertices).subspan(first, batch.end - first), *batch.picture))
        texture.SmoothWhenSmall(batch.picture->pixels.data());
}

/// Making a texture costs more than filling one, so a film does it only for its first pictures.
std::unique_ptr<Texture> InterfacePainter::Upload(const ui::Image& image) {
    const glm::ivec2 size(image.width, int(image.pixels.size()) / image.width);
    std::unique_ptr<Texture> texture = std::move(_spare);
    if (!texture || texture->Size() != size || texture->IsSmoothWhenSmall())
        return std::make_unique<Texture>(size, image.pixels.data());
    texture->Write({0, 0}, size, image.pixels.data());
    return texture;
}

void InterfacePainter::UploadVertices() {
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
