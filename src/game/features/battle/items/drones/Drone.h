#pragma once

#include "engine/physics/ContactListeners.h"
#include "game/features/battle/items/BaseTurret.h"
#include "game/features/battle/items/drones/DroneStates.h"
#include "game/features/battle/paths/IPathGraph.h"
#include "realtime/objects/NetworkStream.h"

namespace engine {
class RigidBody;
}

/// A turret that flies along the map's waypoints to where its DroneStrategy sends it. Its owner's client flies it;
/// the others show that client's stream, a quarter of a second late.
class Drone : public BaseTurret, public realtime::Observable, public engine::ITriggerListener {
public:
    static constexpr float ANGLE_ANIMATION = 45;
    static constexpr double INTERPOLATE_BACKTIME = .25;

    /// Plans the way to a position. If there is none, it flies on to the waypoint that it was heading for.
    void MoveOnPosition(const glm::vec3& position);

    void OnWriteStream(realtime::StreamWriter& stream) override;
    void OnReadStream(realtime::StreamReader& stream, const realtime::MessageInfo& info) override;
    /// Keeps drones apart.
    void OnTriggerStay(engine::Collider& other) override;

protected:
    void OnItemCreated() override;
    void OnFrame() override;
    void ApplyParameter(const VehicleEffect& effect) override;
    /// The height that it shall hover at.
    virtual float GetNewHeight();
    /// The slow rise and fall of a hovering drone.
    float Drifting() const;
    /// Turns a part towards the direction of travel.
    void RotateModelToVelocity(engine::SceneObject& model) const;

    engine::Ref<IPathGraph> _pathGraph;

private:
    void InterpolateState();
    void MoveAnimation();
    void MoveDrone();
    bool CheckIsTargetAchived() const;
    void TakeNextNode();

    engine::Ref<engine::RigidBody> _rb;
    engine::OptionalRef<engine::AudioSource> _hum;
    float _throwForce = 0;
    float _height = 2;
    float _accelerate = 1, _maxSpeed = 5, _finishDistance = 1;
    // The shares of the remaining difference that are closed in a second.
    float _verticalSpeed = 1, _rollSpeed = 5, _yawSpeed = 1, _rotateSpeed = 1;

    std::vector<IPathGraph::Node> _path;  // the next one last
    bool _pathFinished = true, _isLost = false;
    glm::vec3 _newNode{0};
    glm::vec3 _movePoint{0};  // follows the next node smoothly
    glm::vec3 _desire{0};     // the level direction of travel
    DroneStates _states;
};
