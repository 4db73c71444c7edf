#pragma once
#include <recastnavigation/DetourNavMeshQuery.h>

#include <array>
#include <optional>
#include <span>

#include "engine/navigation/NavBake.h"
#include "engine/navigation/NavPath.h"

namespace engine {

/// A baked mesh and the searches on it. Only the navigation's own source files include this.
class NavSurface {
public:
    struct Spot {
        dtPolyRef polygon;
        glm::vec3 point;
    };
    /// The polygons that a way crosses, and where it ends. They are valid until the next search.
    struct Corridor {
        std::span<const dtPolyRef> polygons;
        glm::vec3 end;
        bool isComplete;
    };

    /// Keeps what can be reached from the places; without any, the largest connected part.
    NavSurface(BakedMesh mesh, std::span<const glm::vec3> places);
    dtNavMesh& Mesh() { return *_mesh; }

    std::optional<Spot> Nearest(const glm::vec3& point, float distance) const;
    glm::vec3 ClosestOn(dtPolyRef polygon, const glm::vec3& point) const;
    /// None if the goal is far from the mesh.
    std::optional<Corridor> FindCorridor(const Spot& from, const glm::vec3& goal);
    /// Pulls the way through the polygons tight.
    void FindCorners(const glm::vec3& from, std::span<const dtPolyRef> polygons, const glm::vec3& end,
                     std::vector<glm::vec3>& corners) const;
    NavPath FindPath(const glm::vec3& from, const glm::vec3& to);

    /// How far from the mesh something may stand and still count as on it.
    static constexpr float STANDING_REACH = 1;

private:
    static constexpr int LONGEST_CORRIDOR = 255;  // what an agent of the crowd can hold

    std::vector<dtPolyRef> AllPolygons() const;
    float Flood(dtPolyRef start, unsigned short flags);
    dtPolyRef InLargestPart();

    BakedMesh _mesh;
    dtNavMeshQuery _query;
    dtQueryFilter _filter;  // passes the polygons that have any flag
    std::array<dtPolyRef, LONGEST_CORRIDOR> _corridor{};
};

}  // namespace engine
