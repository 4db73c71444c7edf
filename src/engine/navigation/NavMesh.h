#pragma once
#include <future>

#include "engine/Engine.h"
#include "engine/navigation/NavPath.h"
#include "engine/physics/LayerMask.h"

namespace engine {

class Crowd;
class CrowdMember;

/// The surface on which soldiers can walk in its scene. It also moves the agents there. It is baked on a worker from
/// the fixed colliders once the scene has woken; the first question waits for that. All of it is the one area
/// "Walkable". In a scene without a mesh nothing is found.
class NavMesh final : public Component {
public:
    NavMesh();
    ~NavMesh() override;

    /// The nearest point of the mesh, if that is within the distance.
    static std::optional<glm::vec3> Sample(const glm::vec3& point, float distance);
    /// Invalid if the start is not on the mesh, or the goal is far from it.
    static NavPath FindPath(const glm::vec3& from, const glm::vec3& to);

protected:
    void OnWake() override;
    void OnStart() override { BeginBake(); }

private:
    friend class CrowdMember;
    static inline Ref<NavMesh> Instance;

    void BeginBake();
    /// None if there is nothing to walk on.
    static Crowd* BakedCrowd();
    void MoveAgents();

    std::vector<Ref<SceneObject>> _places;  // only what can be reached from these is kept
    LayerMask _layers = ALL_LAYERS;         // of the colliders that count
    glm::vec3 _reach{150, 50, 150};         // how far from its object it goes, along each axis

    bool _hasBegun = false;
    std::future<std::unique_ptr<Crowd>> _baking;
    std::unique_ptr<Crowd> _crowd;
};

}  // namespace engine
