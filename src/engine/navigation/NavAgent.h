#pragma once
#include "engine/navigation/CrowdMember.h"

namespace engine {

class RigidBody;

/// Walks its object over the navigation mesh to a destination, around other agents and obstacles. It never turns the
/// object, and keeps a body on it kinematic meanwhile. Off the mesh it does nothing; switching it off ends its path.
class NavAgent final : public CrowdMember {
public:
    /// The path is searched after this frame's OnFrame, and ends as near to the place as the mesh allows.
    /// False off the mesh.
    bool SetDestination(const glm::vec3& place);
    const glm::vec3& Destination() const { return _destination; }
    void ResetPath();
    /// Puts the object there, without a path. False if that is not on the mesh.
    bool Warp(const glm::vec3& place);
    /// A stopped agent keeps its path.
    bool IsStopped() const { return _isStopped; }
    void SetStopped(bool isStopped) { _isStopped = isStopped; }

    bool IsOnMesh();
    /// False again once it has arrived.
    bool HasPath() const { return _hasPath && HasSlot(); }
    bool IsPathPending() const { return _isPathPending; }
    /// Corner 0 is where it stands, corner 1 where it heads. Empty without a path; valid until the next call.
    std::span<const glm::vec3> Corners();
    glm::vec3 Velocity() const;

    void BeforeStep(Crowd& crowd, float seconds) override;
    void AfterStep(Crowd& crowd, float seconds) override;

    float radius = .4f, speed = 3.5f;
    int priority = 50;  // of two that block each other, the lower number pushes through first

protected:
    void OnDisabled() override;

private:
    /// Used to notice that the agent is stuck.
    struct Progress {
        float gain = 0;  // metres along its way; being pushed back counts against it
        float seconds = 0;
        bool hasGivenWay = false;
    };

    void FollowObject(Crowd& crowd);
    void HoldBody();
    void ReleaseBody();
    bool IsUnderWay() const { return HasPath() && !_isStopped; }
    void WatchProgress(const Crowd& crowd, const glm::vec3& move, float seconds);
    bool HasNeighbourWithRightOfWay(const Crowd& crowd) const;
    float GroundHeight(const glm::vec3& onMesh);

    glm::vec3 _destination{0};
    bool _hasPath = false, _isPathPending = false, _isStopped = false;
    std::vector<glm::vec3> _corners;
    glm::vec3 _placed{0};     // where it has last put or found its object
    float _groundOffset = 0;  // from the mesh's height to the ground's
    Progress _progress;
    float _pushingSeconds = 0;  // for which it still ignores its neighbours
    Ref<RigidBody> _heldBody;   // which it has made kinematic
};

}  // namespace engine
