/*
 * Bakes a mesh once on a worker, answers questions from the result and drives the crowd in each
 * frame. BeginBake is reached from the scene's loading, from OnStart or from the first question,
 * whichever comes first. BakedCrowd then waits for the future and keeps the crowd, on which
 * Sample, FindPath and MoveAgents all rely.
 */
#include "engine/navigation/NavMesh.h"

#include "engine/navigation/Crowd.h"
#include "engine/navigation/CrowdMember.h"
#include "engine/physics/Physics.h"

COMPONENT(engine::NavMesh, _places, _layers, _reach);

namespace engine {

// Both are defined here because the header only declares Crowd, and destroying the unique_ptr
// needs the whole type.
NavMesh::NavMesh() = default;
NavMesh::~NavMesh() = default;

std::optional<glm::vec3> NavMesh::Sample(const glm::vec3& point, float distance) {
    Crowd* crowd = BakedCrowd();
    const auto spot = crowd ? crowd->Surface().Nearest(point, distance) : std::nullopt;
    return spot ? std::optional(spot->point) : std::nullopt;
}

NavPath NavMesh::FindPath(const glm::vec3& from, const glm::vec3& to) {
    Crowd* crowd = BakedCrowd();
    return crowd ? crowd->Surface().FindPath(from, to) : NavPath();
}

void NavMesh::OnWake() {
    if (Instance) throw std::logic_error("the scene has a NavMesh already");
    Instance = this;
    Scenes::Current().onLoaded.Add(On<&NavMesh::BeginBake>(this));
    FrameLoop::Current().onMove.Add(On<&NavMesh::MoveAgents>(this));
}

void NavMesh::BeginBake() {
    if (Instance.Get() != this || std::exchange(_hasBegun, true)) return;
    std::vector<glm::vec3> places;
    for (const auto& place : _places)
        if (place) places.push_back(place->WorldPosition());
    const Bounds within{Owner().WorldPosition(), 2.f * _reach};
    // Triangles and places are gathered now, on the calling thread, so the worker handles its own
    // copies and no scene objects.
    std::packaged_task bake([triangles = Physics::Current().FixedTriangles(_layers), places, within] {
        BakedMesh mesh = BakeNavMesh(triangles, within);
        return mesh ? std::make_unique<Crowd>(std::move(mesh), places) : nullptr;
    });
    _baking = bake.get_future();
    FrameLoop::Current().Workers().Run(std::move(bake));
}

Crowd* NavMesh::BakedCrowd() {
    NavMesh* mesh = Instance.Get();
    if (!mesh) return nullptr;
    mesh->BeginBake();
    // get() leaves the future invalid even when it throws, so the result is collected once, and
    // after a failed bake _crowd stays null.
    if (mesh->_baking.valid()) Guard(*mesh, "Bake", [mesh] { mesh->_crowd = mesh->_baking.get(); });
    return mesh->_crowd.get();
}

void NavMesh::MoveAgents() {
    const auto& members = CrowdMember::Working();
    Crowd* crowd = members.empty() ? nullptr : BakedCrowd();
    if (!crowd) return;
    const auto seconds = float(Time().delta);
    for (CrowdMember* member : members) member->BeforeStep(*crowd, seconds);
    // While time stands still, members have still followed their objects and searched their paths;
    // only the movement is left out.
    if (seconds <= 0) return;
    crowd->Step(seconds);
    for (CrowdMember* member : members) member->AfterStep(*crowd, seconds);
}

}  // namespace engine
