#include "game/features/battle/bots/waypoints/WaypointSampler.h"

#include "engine/navigation/NavMesh.h"

namespace Bots {

namespace {
constexpr float LEAST_SPACING = .9f;  // in steps

/// Points that keep a distance from each other. They are filed by squares of that size, so that a new one is compared
/// only with its neighbours.
class SpacedPoints {
public:
    explicit SpacedPoints(float spacing) : _spacing(spacing) {}

    void AddIfFree(const glm::vec3& point) {
        const int x = int(std::floor(point.x / _spacing)), z = int(std::floor(point.z / _spacing));
        for (const int column : {x - 1, x, x + 1})
            for (const int row : {z - 1, z, z + 1})
                if (IsTaken({column, row}, point)) return;
        _squares[{x, z}].push_back(point);
        points.push_back(point);
    }

    std::vector<glm::vec3> points;

private:
    using Square = std::pair<int, int>;

    bool IsTaken(Square square, const glm::vec3& point) const {
        const auto found = _squares.find(square);
        return found != _squares.end() && std::ranges::any_of(found->second, [&](const glm::vec3& other) {
                   return glm::distance(other, point) < _spacing;
               });
    }

    float _spacing;
    std::map<Square, std::vector<glm::vec3>> _squares;
};
}  // namespace

std::vector<glm::vec3> WaypointSampler::CalculateValidPositions(const engine::Bounds& region) const {
    if (!(stepSize > 0)) throw std::invalid_argument("the waypoints' step must be above 0");
    glm::vec3 min = region.Min(), max = region.Max();
    if (!complexTerrain) min.y = max.y = region.center.y;

    SpacedPoints found(LEAST_SPACING * stepSize);
    for (float y = min.y; y <= max.y; y += stepSize)
        for (float x = min.x; x <= max.x; x += stepSize)
            for (float z = min.z; z <= max.z; z += stepSize)
                if (const auto point = engine::NavMesh::Sample({x, y, z}, maxDistance)) found.AddIfFree(*point);
    return std::move(found.points);
}

}  // namespace Bots
