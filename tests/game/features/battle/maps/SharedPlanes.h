/*
 * Turns meshes into triangles in world space and files each under its rounded plane and the cells
 * of space that it touches. Find then compares only triangles with the same key, clips one against
 * the other to get their common part, and drops the pair if the colours are alike, the part is
 * tiny or something covers it. Add every renderer before calling Find, because a cover that has
 * not been added yet cannot hide anything.
 */
#pragma once
#include "engine/graphics/MeshRenderer.h"

/// Finds where faces of two colours lie in one plane, and nothing covers them: a picture flickers there.
class SharedPlanes {
public:
    struct Place {
        glm::vec3 middle, normal;
        std::string models;
    };

    // Normal and colour come from a triangle's first corner and count for all of it. The name is
    // kept as a pointer, so the models must outlive this object.
    void Add(const engine::MeshRenderer& renderer) {
        if (!renderer.Model() || !renderer.Mesh()) return;
        const engine::Mesh& mesh = *renderer.Mesh();
        const glm::mat4& toWorld = renderer.Owner().ToWorld();
        for (std::size_t index = 0; index < mesh.indices.size(); index += 3) {
            const engine::Mesh::Vertex& first = mesh.vertices[mesh.indices[index]];
            Triangle triangle{.normal = glm::normalize(glm::vec3(toWorld * glm::vec4(first.normal, 0))),
                              .color = first.color,
                              .model = &renderer.Model()->Name()};
            for (int corner = 0; corner < 3; ++corner)
                triangle.corners[corner] = toWorld * glm::vec4(mesh.vertices[mesh.indices[index + corner]].position, 1);
            if (triangle.normal.y > LOWEST_NORMAL) Add(triangle);
        }
    }

    // Within a list each pair is compared once, but two triangles that share several cells meet in
    // each of them, so the same place can be returned repeatedly.
    std::vector<Place> Find() const {
        std::vector<Place> places;
        for (const auto& [plane, members] : _planes)
            for (std::size_t i = 0; i < members.size(); ++i)
                for (std::size_t j = 0; j < i; ++j) {
                    const Triangle &one = *members[i], &other = *members[j];
                    if (!Differ(one.color, other.color)) continue;
                    const auto middle = MiddleOfShared(one, other);
                    if (middle && !IsCovered(*middle, one.normal))
                        places.push_back({*middle, one.normal, *one.model + " and " + *other.model});
                }
        return places;
    }

private:
    static constexpr float LOWEST_NORMAL = -.9f;  // nobody looks at the underside of things
    // Square metres for the area, metres for the other two: an overlap of 10 by 20 cm is just
    // large enough.
    static constexpr float LEAST_AREA = .02f, COVER = .05f, CELL = 4;
    static constexpr float TONE = 8;  // of 255, below which a difference is not seen

    struct Triangle {
        std::array<glm::vec3, 3> corners;
        glm::vec3 normal;
        std::uint32_t color;
        const std::string* model;
    };
    using Key = std::array<int, 7>;

    void Add(const Triangle& triangle) {
        const Triangle& kept = _triangles.emplace_back(triangle);
        engine::Extent extent;
        for (const glm::vec3& corner : kept.corners) extent.Include(corner);
        // Such a triangle stays in the store but gets no key, so it neither shares a plane nor
        // covers anything. This also limits the number of cells below.
        if (glm::length(extent.Size()) > 60) return;  // the horizon
        // An offset keeps round numbers away from the borders between two keys.
        const glm::ivec3 normal = glm::floor(kept.normal * 50.f + .37f);
        // Planes are told apart in steps of 1/300 m. For ground at height 0, a face 2 mm above it
        // gives floor(.6 + .37) = 0 and shares its key, while one at 3 mm gives floor(.9 + .37) =
        // 1 and does not.
        const int distance = int(std::floor(glm::dot(kept.normal, kept.corners[0]) * 300 + .37f));
        // The margin of .01 cells, 4 cm, puts a face on a border into both neighbours: ground at y
        // = 0 is filed under -1 and 0. IsCovered can then look into a single cell.
        const glm::ivec3 from = glm::floor(extent.min / CELL - .01f), to = glm::floor(extent.max / CELL + .01f);
        for (int x = from.x; x <= to.x; ++x)
            for (int y = from.y; y <= to.y; ++y)
                for (int z = from.z; z <= to.z; ++z) {
                    _planes[{x, y, z, normal.x, normal.y, normal.z, distance}].push_back(&kept);
                    _cells[{x, y, z}].push_back(&kept);
                }
    }

    // Compares the three low bytes and ignores the highest. A difference of 8 in a channel still
    // counts as equal, 9 does not.
    static bool Differ(std::uint32_t one, std::uint32_t other) {
        for (int byte = 0; byte < 24; byte += 8)
            if (std::abs(float(one >> byte & 255) - float(other >> byte & 255)) > TONE) return true;
        return false;
    }

    /// The middle of what two triangles of a plane have in common, if that is large enough.
    static std::optional<glm::vec3> MiddleOfShared(const Triangle& one, const Triangle& other) {
        // Starts with the whole first triangle and cuts away what lies outside each side of the
        // other in turn.
        std::vector<glm::vec3> shared(one.corners.begin(), one.corners.end());
        const glm::vec3 inside = (other.corners[0] + other.corners[1] + other.corners[2]) / 3.f;
        for (int side = 0; side < 3; ++side) {
            const glm::vec3 corner = other.corners[side];
            glm::vec3 inwards = glm::cross(other.normal, other.corners[(side + 1) % 3] - corner);
            // The other triangle's centre decides which way is inwards, so the order of its
            // corners does not matter.
            if (glm::dot(inwards, inside - corner) < 0) inwards = -inwards;
            std::vector<glm::vec3> left;
            for (std::size_t i = 0; i < shared.size(); ++i) {
                const glm::vec3 &a = shared[i], &b = shared[(i + 1) % shared.size()];
                const float depthA = glm::dot(a - corner, inwards), depthB = glm::dot(b - corner, inwards);
                if (depthA >= 0) left.push_back(a);
                // The edge crosses the side here. With depths 1 and -3 the new corner lies 1 / (1
                // + 3), a quarter of the way from a to b. A corner exactly on the side has depth 0
                // and is not added twice.
                if (depthA * depthB < 0) left.push_back(glm::mix(a, b, depthA / (depthA - depthB)));
            }
            if (left.size() < 3) return {};
            shared = std::move(left);
        }
        // The common part is convex, so the cross products of its fan all point the same way and
        // their sum has the length of its area.
        glm::vec3 area{0}, middle = shared[0] + shared[1];
        for (std::size_t i = 2; i < shared.size(); ++i) {
            area += glm::cross(shared[i - 1] - shared[0], shared[i] - shared[0]) / 2.f;
            middle += shared[i];
        }
        if (glm::length(area) < LEAST_AREA) return {};
        return middle / float(shared.size());
    }

    /// Whether something lies on the place, or the place is inside of something: then the next face is seen from
    /// behind.
    bool IsCovered(const glm::vec3& place, const glm::vec3& normal) const {
        const glm::ivec3 cell = glm::floor(place / CELL);
        const auto members = _cells.find({cell.x, cell.y, cell.z});
        if (members == _cells.end()) return false;
        float nearest = INFINITY;
        bool isInside = false;
        for (const Triangle* triangle : members->second) {
            // The ray starts 5 mm above the plane, so both faces of the pair lie behind it and do
            // not count as their own cover.
            const float height = HeightOver(place + normal * .005f, normal, *triangle);
            if (height >= nearest) continue;
            nearest = height;
            // A nearest face that points along the ray shows its back, so the place is inside a
            // body.
            isInside = glm::dot(triangle->normal, normal) > 0;
        }
        return isInside || nearest < COVER;
    }

    /// How far a ray goes before it meets the triangle; infinite if it misses.
    static float HeightOver(const glm::vec3& from, const glm::vec3& direction, const Triangle& triangle) {
        const float slope = glm::dot(triangle.normal, direction);
        // A ray nearly parallel to the triangle would divide by almost nothing.
        if (std::abs(slope) < .01f) return INFINITY;
        const float height = glm::dot(triangle.corners[0] - from, triangle.normal) / slope;
        if (height < 0) return INFINITY;
        const glm::vec3 hit = from + direction * height;
        // The hit is inside if it lies on the same side of all three edges. A turn of 0, right on
        // an edge, is compatible with either sign.
        float sign = 0;
        for (int side = 0; side < 3; ++side) {
            const glm::vec3& corner = triangle.corners[side];
            const float turn =
                glm::dot(glm::cross(triangle.corners[(side + 1) % 3] - corner, hit - corner), triangle.normal);
            if (turn * sign < 0) return INFINITY;
            if (turn != 0) sign = turn;
        }
        return height;
    }

    // A deque, since the two maps point at its elements: appending to it leaves them where they
    // are, while a vector would move them.
    std::deque<Triangle> _triangles;
    std::map<Key, std::vector<const Triangle*>> _planes;
    std::map<std::array<int, 3>, std::vector<const Triangle*>> _cells;
};
