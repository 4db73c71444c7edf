/*
 * Builds models from text, shares the corners of their meshes and checks that each triangle still
 * looks the same. TriangleAt turns a triangle into plain values that do not depend on how its
 * vertices are numbered, so the two meshes may differ in their vertices but not in the order of
 * their triangles.
 */
#include "engine/window/world/SharedCorners.h"

#include "engine/graphics/models/Model.h"
#include "support/Stage.h"

using namespace engine;

namespace {
using Corner = std::array<float, 3>;
using Triangle = std::tuple<std::array<Corner, 3>, Corner, std::uint32_t>;

Corner NumbersOf(const glm::vec3& vector) { return {vector.x, vector.y, vector.z}; }

/// Its places in their order around it, whichever comes first, and the last corner's normal and colour.
Triangle TriangleAt(const Mesh& mesh, std::size_t first) {
    const auto vertex = [&](std::size_t corner) -> auto& { return mesh.vertices.at(mesh.indices.at(first + corner)); };
    std::array<Corner, 3> places;
    for (std::size_t corner = 0; corner < 3; ++corner) places[corner] = NumbersOf(vertex(corner).position);
    // Rotating keeps the direction around the triangle: b, c, a becomes a, b, c, while a, c, b
    // stays different, so a flipped face fails.
    std::ranges::rotate(places, std::ranges::min_element(places));
    return {places, NumbersOf(vertex(2).normal), vertex(2).color};
}
}  // namespace

TEST(SharedCorners, LeaveEveryTriangleAsItWas) {
    Stage stage;
    const std::pair<const char*, std::size_t> CASES[] = {
        {"box wood 1,2,3", 8},
        {"box wood 1,1,1\nbox wood 1,1,1 at=0,1,0 glows=true", 16},  // fog tells their corners apart
        {"use houses/town_house", 600},
    };
    for (const auto& [text, most] : CASES) {
        const MeshPointer model = Model("test", text).MeshIn({});
        const Mesh shared = window::WithSharedCorners(*model);
        EXPECT_LE(shared.vertices.size(), most) << text;
        ASSERT_EQ(shared.indices.size(), model->indices.size());
        for (std::size_t i = 0; i < shared.indices.size(); i += 3)
            ASSERT_EQ(TriangleAt(shared, i), TriangleAt(*model, i)) << text << ", " << i;
    }
}
