#pragma once
#include "engine/Engine.h"
#include "engine/physics/Collider.h"
#include "engine/physics/LayerMask.h"

namespace engine {

class Simulation;

/// Whether a query sees trigger colliders.
enum class Triggers { Count, Ignore };

/// Where a ray or a swept sphere first meets a collider.
struct RaycastHit {
    glm::vec3 point{0}, normal{0};  // on the collider's surface
    float distance = 0;             // how far the ray, or the sphere's centre, has come
    Ref<Collider> collider;
};

/// The colliders and bodies that work now, and the queries about them. A query sees every change at once. No ray or
/// sweep reports a collider that it starts in. Arguments that are not finite are logged once and find nothing.
class Physics final : public Service, public Single<Physics> {
public:
    static constexpr glm::vec3 GRAVITY{0, -9.81f, 0};

    Physics();
    ~Physics() override;

    /// The direction may have any length; so may the distance, which can be INFINITY.
    std::optional<RaycastHit> Raycast(const glm::vec3& origin, const glm::vec3& direction, float distance = INFINITY,
                                      LayerMask layers = DEFAULT_LAYERS, Triggers triggers = Triggers::Count);
    std::optional<RaycastHit> Linecast(const glm::vec3& from, const glm::vec3& to, LayerMask layers = DEFAULT_LAYERS,
                                       Triggers triggers = Triggers::Count);
    std::optional<RaycastHit> SphereCast(const glm::vec3& origin, float radius, const glm::vec3& direction,
                                         float distance = INFINITY, LayerMask layers = DEFAULT_LAYERS,
                                         Triggers triggers = Triggers::Count);
    /// Each collider that the shape touches, once, in order of creation.
    std::vector<Ref<Collider>> OverlapSphere(const glm::vec3& center, float radius, LayerMask layers = ALL_LAYERS,
                                             Triggers triggers = Triggers::Count);
    std::vector<Ref<Collider>> OverlapBox(const glm::vec3& center, const glm::vec3& halfSize, const glm::quat& rotation,
                                          LayerMask layers = ALL_LAYERS, Triggers triggers = Triggers::Count);

    /// The surfaces of all fixed colliders (see Collider::IsFixed) whose layer blocks anything, in the world.
    /// Three corners a triangle; cross(b - a, c - a) points outwards.
    std::vector<glm::vec3> FixedTriangles(LayerMask layers = ALL_LAYERS);

protected:
    void Initialize() override;

private:
    friend class Collider;
    friend class RigidBody;
    void Step();
    void ShowPoses();

    std::unique_ptr<Simulation> _simulation;
};

}  // namespace engine
