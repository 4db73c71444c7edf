#include "engine/window/world/SharedCorners.h"

#include <bit>
#include <unordered_map>

using namespace engine;

namespace window {

namespace {
/// Faces can share the corners in one place, except with those that take no fog.
struct CornerPlace {
    glm::vec3 position;
    bool takesFog;
    bool operator==(const CornerPlace&) const = default;
};

struct CornerPlaceHash {
    std::size_t operator()(const CornerPlace& place) const {
        constexpr std::size_t SPREAD = 0x9E3779B97F4A7C15;
        std::size_t hash = place.takesFog;
        for (int axis = 0; axis < 3; ++axis)
            hash = (hash ^ std::bit_cast<std::uint32_t>(place.position[axis] + 0.f)) * SPREAD;  // -0 equals 0
        return hash ^ hash >> 32;
    }
};

class CornerSharing {
public:
    explicit CornerSharing(const Mesh& model) : _model(model) {
        _shared.indices.reserve(model.indices.size());
        for (std::size_t i = 0; i < model.indices.size(); i += 3)
            AddTriangle({CornerAt(model.indices[i]), CornerAt(model.indices[i + 1]), CornerAt(model.indices[i + 2])},
                        model.vertices[model.indices[i + 2]]);
    }
    Mesh Take() { return std::move(_shared); }

private:
    static constexpr std::uint32_t NONE = -1;

    void AddTriangle(const std::array<std::uint32_t, 3>& corners, const Mesh::Vertex& look) {
        std::size_t last = 0;
        std::uint32_t wearer = NONE;
        for (std::size_t each : {0, 2, 1}) {  // the two halves of a rectangle have the first and the last in common
            wearer = FindWearer(corners[each], look);
            if (wearer == NONE) continue;
            last = each;
            break;
        }
        if (wearer == NONE) wearer = AddBehind(corners[last]);
        _shared.vertices[wearer].normal = look.normal;
        _shared.vertices[wearer].color = look.color;
        _isTaken[wearer] = true;
        _shared.indices.insert(_shared.indices.end(), {corners[(last + 1) % 3], corners[(last + 2) % 3], wearer});
    }

    /// The first corner in the vertex's place.
    std::uint32_t CornerAt(std::uint32_t index) {
        const Mesh::Vertex& vertex = _model.vertices[index];
        const CornerPlace place{vertex.position, vertex.color >> 24 != 0};
        const auto [entry, isNew] = _first.try_emplace(place, std::uint32_t(_next.size()));
        if (isNew) Add(vertex, NONE);
        return entry->second;
    }

    /// A corner in the same place that has this look, or none yet.
    std::uint32_t FindWearer(std::uint32_t corner, const Mesh::Vertex& look) const {
        const auto fits = [&](const Mesh::Vertex& each) {
            return each.normal == look.normal && each.color == look.color;
        };
        while (corner != NONE && _isTaken[corner] && !fits(_shared.vertices[corner])) corner = _next[corner];
        return corner;
    }

    std::uint32_t AddBehind(std::uint32_t corner) {
        Add(Mesh::Vertex(_shared.vertices[corner]), _next[corner]);
        return _next[corner] = std::uint32_t(_next.size() - 1);
    }

    void Add(const Mesh::Vertex& vertex, std::uint32_t next) {
        _shared.vertices.push_back(vertex);
        _isTaken.push_back(false);
        _next.push_back(next);
    }

    const Mesh& _model;
    Mesh _shared;
    std::vector<bool> _isTaken;        // for each corner, whether a triangle ends with it
    std::vector<std::uint32_t> _next;  // for each corner, another one in the same place
    std::unordered_map<CornerPlace, std::uint32_t, CornerPlaceHash> _first;
};
}  // namespace

Mesh WithSharedCorners(const Mesh& model) { return CornerSharing(model).Take(); }

}  // namespace window
