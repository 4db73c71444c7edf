/*
 * Renders a top-down picture of the still meshes in software, without the graphics device. Each
 * mesh is turned into picture space and drawn triangle by triangle into a grid that keeps the
 * highest face at each pixel. Once all meshes are in, Paint estimates the ground's height from the
 * grid and colours each pixel by its height above it. Painting has to come last, because both the
 * ground's height and the outlines depend on the finished grid.
 */
#include "game/features/battle/hud/minimap/MapPicture.h"

#include <glm/gtc/packing.hpp>

#include "engine/graphics/MeshRenderer.h"

using namespace engine;

namespace {
constexpr glm::vec3 GROUND{.74f, .66f, .52f}, BUILDING{.38f, .37f, .33f}, OUTLINE{.24f, .25f, .24f};
constexpr float GROUND_COLOR_SHARE = .9f, BUILDING_COLOR_SHARE = .3f;  // how much of its own colour a face keeps
// Metres above the ground: where cover begins, and where a thing is as dark as a house.
constexpr float COVER_HEIGHT = .35f, HOUSE_HEIGHT = 2.2f;
constexpr float SKY_HEIGHT = 30;  // what lies wholly above this, such as a cloud, is left out
constexpr float OUTLINED_STEP = 1;
// Marks a pixel that no face covers. It is far below any real height, so the first face wins
// against it, and a covered pixel beside an empty one counts as an edge.
constexpr float NOTHING = -1e6f;

// Twice the signed area of the triangle that a and b span; the sign tells which way they turn.
float Cross(const glm::vec2& a, const glm::vec2& b) { return a.x * b.y - a.y * b.x; }

/// The highest face at each pixel.
class TopView {
public:
    TopView(const ui::Rect& area, const glm::ivec2& size)
        : _area(area), _size(size), _spots(std::size_t(size.x * size.y)) {}

    void Add(const MeshRenderer& renderer) {
        const Extent extent = renderer.WorldExtent();
        const ui::Rect covered{{extent.min.x, extent.min.z}, {extent.max.x, extent.max.z}};
        // Tested on the world extent, before any vertex is touched, so scenery outside the picture
        // costs little.
        if (extent.min.y > SKY_HEIGHT || _area.Common(covered).IsEmpty()) return;
        const Mesh& mesh = *renderer.Mesh();
        const glm::mat4 toPicture = WorldToPicture() * renderer.Owner().ToWorld();
        // Three indices make a triangle; an incomplete one at the end is skipped.
        for (std::size_t first = 0; first + 2 < mesh.indices.size(); first += 3) {
            const auto vertex = [&](std::size_t corner) -> auto& {
                return mesh.vertices[mesh.indices[first + corner]];
            };
            const auto place = [&](std::size_t corner) {
                return glm::vec3(toPicture * glm::vec4(vertex(corner).position, 1));
            };
            // The whole triangle takes the colour of its first vertex, without blending.
            AddTriangle(place(0), place(1), place(2), vertex(0).color);
        }
    }

    std::vector<std::uint32_t> Paint() const {
        const float ground = GroundHeight();
        std::vector<std::uint32_t> pixels;
        pixels.reserve(_spots.size());
        for (int y = 0; y < _size.y; ++y)
            for (int x = 0; x < _size.x; ++x)
                pixels.push_back(glm::packUnorm4x8({IsEdge(x, y) ? OUTLINE : Quiet(At(x, y), ground), 1}));
        return pixels;
    }

private:
    struct Spot {
        float height = NOTHING;
        std::uint32_t color = 0;
    };

    /// To pixels from the upper left corner, with the height as z.
    glm::mat4 WorldToPicture() const {
        const glm::vec2 scale = glm::vec2(_size) / _area.Size();
        // The rows here are the matrix's columns, as glm stores them. World y becomes the height,
        // and world z is flipped because picture rows run down. With an area from (-100, -50) to
        // (100, 50) and 400 by 200 pixels, the world point (0, 5, 50) lands at x 200, y 0, height
        // 5.
        return {{scale.x, 0, 0, 0},
                {0, 0, 1, 0},
                {0, -scale.y, 0, 0},
                {-_area.min.x * scale.x, _area.max.y * scale.y, 0, 1}};
    }

    void AddTriangle(const glm::vec3& a, const glm::vec3& b, const glm::vec3& c, std::uint32_t color) {
        constexpr float SEAM = -1e-4f;  // lets neighbouring triangles overlap, so that no pixel falls between them
        const glm::vec2 toB(b - a), toC(c - a);
        const float area = Cross(toB, toC);
        // A face seen edge-on, such as a wall, covers no pixels, and dividing by its area would
        // blow up.
        if (std::abs(area) < 1e-4f) return;
        // Picks the pixels whose centres lie within the triangle's bounds, with `to` exclusive.
        // Bounds from 2.3 to 5.7 give 2 up to 6, so pixels 2 to 5 with centres 2.5 to 5.5.
        // Clamping leaves an empty range for a triangle outside the picture.
        const glm::ivec2 from(
            glm::clamp(glm::ceil(glm::vec2(glm::min(a, glm::min(b, c))) - .5f), {0, 0}, glm::vec2(_size)));
        const glm::ivec2 to(glm::clamp(glm::vec2(glm::max(a, glm::max(b, c))) + .5f, {0, 0}, glm::vec2(_size)));
        for (int y = from.y; y < to.y; ++y)
            for (int x = from.x; x < to.x; ++x) {
                const glm::vec2 point = glm::vec2(x, y) + .5f - glm::vec2(a);
                // The weights of corners b and c; a has the rest. Dividing by the signed area
                // makes them positive inside whichever way the triangle winds. With toB (4, 0),
                // toC (0, 4) and point (1, 2), they are .25 and .5.
                const float ofB = Cross(point, toC) / area, ofC = Cross(toB, point) / area;
                if (ofB < SEAM || ofC < SEAM || 1 - ofB - ofC < SEAM) continue;
                const float height = a.z + ofB * (b.z - a.z) + ofC * (c.z - a.z);
                Spot& spot = _spots[std::size_t(y) * _size.x + x];
                // At equal heights the face added later wins.
                if (height >= spot.height) spot = {height, color};
            }
    }

    // Coordinates beyond the border are clamped to it, so IsEdge compares a border pixel with
    // itself there and sees no step.
    const Spot& At(int x, int y) const {
        return _spots[std::size_t(Clamp(y, 0, _size.y - 1)) * _size.x + Clamp(x, 0, _size.x - 1)];
    }

    /// The median height, since most of a map is open ground.
    float GroundHeight() const {
        constexpr std::size_t SAMPLE_STEP = 7;
        std::vector<float> heights;
        // Every seventh pixel is enough for a median. Uncovered pixels are left out, as they would
        // drag it down.
        for (std::size_t index = 0; index < _spots.size(); index += SAMPLE_STEP)
            if (_spots[index].height > NOTHING) heights.push_back(_spots[index].height);
        const auto middle = heights.begin() + std::ssize(heights) / 2;
        // Orders just enough to put the median in place. With no samples `middle` is the end,
        // which is allowed here, and the ground is taken as 0.
        std::ranges::nth_element(heights, middle);
        return heights.empty() ? 0 : *middle;
    }

    bool IsEdge(int x, int y) const {
        const float lowest =
            std::min({At(x - 1, y).height, At(x + 1, y).height, At(x, y - 1).height, At(x, y + 1).height});
        // The line falls on the higher side of a step, so it runs along the rim of a house and not
        // on the ground around it.
        return At(x, y).height - lowest > OUTLINED_STEP;
    }

    static glm::vec3 Quiet(const Spot& spot, float ground) {
        // Exact comparison works because NOTHING is stored as it is and never computed.
        if (spot.height == NOTHING) return OUTLINE;
        const glm::vec3 own(glm::unpackUnorm4x8(spot.color));
        const float height = spot.height - ground;
        // Darkness jumps from 0 to .6 where cover begins, which sets even low cover apart from the
        // ground, and reaches 1 at a house's height. Halfway, at 1.275 metres, it is .8.
        const float darkness =
            height < COVER_HEIGHT ? 0 : Lerp(.6f, 1.f, InverseLerp(COVER_HEIGHT, HOUSE_HEIGHT, height));
        return Lerp(Lerp(GROUND, own, GROUND_COLOR_SHARE), Lerp(BUILDING, own, BUILDING_COLOR_SHARE), darkness);
    }

    ui::Rect _area;
    glm::ivec2 _size;
    std::vector<Spot> _spots;  // the upper row first
};
}  // namespace

ui::ImagePointer DrawMapPicture(std::string name, const ui::Rect& area, const glm::ivec2& size) {
    TopView view(area, size);
    // Moving things are left out, since the picture is drawn once and would keep them where they
    // stood.
    for (const MeshRenderer* renderer : Scenes::Current().FindAll<MeshRenderer>())
        if (renderer->IsStill() && renderer->Mesh()) view.Add(*renderer);
    return ui::Image::FromPixels(std::move(name), size.x, view.Paint());
}
