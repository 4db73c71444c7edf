/*
 * Flies a drone along a path on its owner's client, and replays its streamed states elsewhere.
 * MoveOnPosition plans the path, whose next node is at the back and whose goal is at the front;
 * MoveDrone follows it by setting the body's velocity. `_desire`, the level direction of travel,
 * links the two sides: MoveDrone computes it for the owner, InterpolateState restores it on
 * copies, and the leaning and turning of the model read it.
 */
#include "game/features/battle/items/drones/Drone.h"

#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/sound/AudioSource.h"
#include "game/common/logging/Log.h"
#include "game/common/scene/MiscToolsCommon.h"
#include "game/features/battle/core/BattleLayers.h"
#include "game/features/battle/units/soldier/StateBuffer.h"
#include "game/state/catalogue/consumables/VehicleEffect.h"
#include "game/state/project/SettingsValues.h"
#include "realtime/objects/NetworkView.h"

using namespace engine;
using Novaru::Core::Analysis::Log;

COMPONENT(Drone, _rb, _hum, _throwForce, _height, _accelerate, _maxSpeed, _finishDistance, _verticalSpeed, _rollSpeed,
          _yawSpeed, _rotateSpeed);

namespace {
constexpr float MAX_LENGTH_HEIGHT_TEST = 10, DRIFTING_COEFF = .1f;
constexpr float CLOSEST_SQUARED_DISTANCE = .1f;
constexpr glm::vec3 RIGHT{1, 0, 0}, UP{0, 1, 0}, FORWARD{0, 0, 1};

// A rate of 5 in a frame of .02 seconds gives .1, so the blends close a tenth of the gap.
float ShareOfThisFrame(float rate) { return rate * float(Time().delta); }
}  // namespace

void Drone::OnItemCreated() {
    BaseTurret::OnItemCreated();
    for (const SceneObject* map : Scenes::Current().FindAllWithTag("Graph Map")) _pathGraph = map->Get<IPathGraph>();
    _newNode = _movePoint = Owner().WorldPosition();
    _rb->SetKinematic(!IsMine());
    if (_isThrowing && IsMine()) _rb->AddAcceleration(Owner().Forward() * _throwForce / _rb->mass);
    if (!_hum) return;
    _hum->volume = SettingsValues::SoundVolume();
    _hum->Play();
}

void Drone::ApplyParameter(const VehicleEffect& effect) {
    if (effect.Type() == VehicleEffect::ParameterType::Speed) _maxSpeed = effect.ModValue();
}

void Drone::OnFrame() {
    if (!IsSetUp()) return;
    // A copy needs its restored `_desire` before it leans. The owner leans by that of the previous
    // frame, since MoveDrone runs last.
    InterpolateState();
    MoveAnimation();
    if (IsMine()) MoveDrone();
}

// ---- flying

void Drone::MoveOnPosition(const glm::vec3& position) {
    if (!IsMine()) return;
    _path.clear();
    if (!_pathGraph || !_pathGraph->FindPath(Owner().WorldPosition(), position, _path)) {
        _path.clear();
        // The way is planned in every frame, so only the first failure is logged.
        if (!std::exchange(_isLost, true)) Log::Error("Путь не найден");
        // `_newNode` and `_pathFinished` keep their values, so a drone under way goes on towards
        // its last aim.
        return;
    }
    // Relies on FindPath leaving at least one node when it succeeds.
    _newNode = _path.back().position;
    _pathFinished = _isLost = false;
}

void Drone::MoveDrone() {
    _desire = {};
    if (!_pathFinished && CheckIsTargetAchived()) TakeNextNode();
    if (!_pathFinished) {
        _movePoint = Lerp(_movePoint, _newNode, ShareOfThisFrame(_rotateSpeed));
        // Normalizing before flattening weakens the push towards a steep aim: a point straight
        // overhead gives none. The length stays at most 1, the limit that OnReadStream applies
        // too.
        _desire = ProjectOnPlane(Normalized(_movePoint - Owner().WorldPosition()), UP);
    }
    // The height is reached through the body's velocity, so that no roof or ground is passed.
    const float climb = (GetNewHeight() - Owner().WorldPosition().y) * _verticalSpeed;
    const glm::vec3 level = ProjectOnPlane(_rb->Velocity(), UP) + _desire * ShareOfThisFrame(_accelerate);
    // The limit holds for level flight only: with a maximum of 5, a level speed of 6 is cut to 5
    // and the climb is added on top.
    _rb->SetVelocity(ClampLength(level, _maxSpeed) + climb * UP);
}

bool Drone::CheckIsTargetAchived() const {
    // A node on the way counts as reached within its own radius; on the last stretch the smoothed
    // `_movePoint` and `_finishDistance` decide.
    const auto [point, reach] = _path.size() > 1 ? std::pair(_path.back().position, _path.back().Radius)
                                                 : std::pair(_movePoint, _finishDistance);
    return SquaredDistance(Owner().WorldPosition(), point) <= reach * reach;
}

/// On the last stretch it keeps its height.
void Drone::TakeNextNode() {
    if (!_path.empty()) _path.pop_back();
    _pathFinished = _path.empty();
    if (_pathFinished) return;
    const glm::vec3& next = _path.back().position;
    // With goal, B and A stored in that order, reaching A aims at B with its height; reaching B
    // aims at the goal's x and z but keeps B's height.
    _newNode = {next.x, _path.size() == 1 ? _newNode.y : next.y, next.z};
}

float Drone::GetNewHeight() {
    if (IsAppeared()) return _movePoint.y + Drifting();
    const glm::vec3 position = Owner().WorldPosition();
    const auto ground =
        Physics::Current().Raycast(position, -UP, MAX_LENGTH_HEIGHT_TEST, BattleLayers::TerrainLayerMask());
    // Without ground in reach the current height is the aim, so the climb is zero.
    _movePoint.y = ground ? ground->point.y + _height : position.y;
    return _movePoint.y;
}

// The creation time shifts the phase, so drones made at different moments don't bob in step.
float Drone::Drifting() const { return DRIFTING_COEFF * float(std::sin(InstantiationTime() + Time().scaled)); }

void Drone::OnTriggerStay(Collider& other) {
    if (!IsMine() || !other.IsTrigger() || other.Owner().Tag() != Owner().Tag()) return;
    const glm::vec3 away = Owner().WorldPosition() - other.Owner().WorldPosition();
    // The push falls with the squared distance: a quarter of `_accelerate` at 2 units, and at most
    // ten times it when very close.
    _rb->AddAcceleration(Normalized(away) * _accelerate / std::max(glm::dot(away, away), CLOSEST_SQUARED_DISTANCE));
}

// ---- how it looks

/// It leans into its direction of travel.
void Drone::MoveAnimation() {
    const glm::quat rotation = _rb->Rotation();
    // The turn about UP applies first and the tilts after it, about the world's axes, in which
    // `_desire` is given too.
    const glm::quat wanted = AngleAxis(ANGLE_ANIMATION * _desire.z, RIGHT) *
                             AngleAxis(-ANGLE_ANIMATION * _desire.x, FORWARD) * AngleAxis(ToEuler(rotation).y, UP);
    _rb->MoveRotation(Slerp(rotation, wanted, ShareOfThisFrame(_rollSpeed)));
}

void Drone::RotateModelToVelocity(SceneObject& model) const {
    if (_desire == glm::vec3(0)) return;
    const float angle = MiscToolsCommon::AngleSigned(ProjectOnPlane(Owner().Forward(), UP), _desire, UP);
    model.SetRotation(Slerp(model.Rotation(), AngleAxis(angle, UP), ShareOfThisFrame(_yawSpeed)));
}

// ---- its stream

void Drone::OnWriteStream(realtime::StreamWriter& stream) {
    for (const glm::vec3& value : {Owner().WorldPosition(), _rb->Velocity(), _desire}) stream.SendNext(value);
}

void Drone::OnReadStream(realtime::StreamReader& stream, const realtime::MessageInfo& info) {
    const auto next = [&] { return stream.ReceiveNext<glm::vec3>(); };
    // Braces evaluate their values from left to right, so the reads match the order in
    // OnWriteStream; parentheses would not guarantee that.
    const DroneState state{next(), next(), ClampLength(next(), 1), info.sentServerTime};
    if (SoldierState::IsOnMap(state.pos) && IsFinite(state.vel) && IsFinite(state.desire) &&
        std::isfinite(state.timestamp))
        _states.Add(state);
}

/// A copy's body is kinematic, so its velocity follows from its places.
void Drone::InterpolateState() {
    const auto state = _states.At(NetworkTime() - View().CopyLag(INTERPOLATE_BACKTIME));
    if (!state) return;
    Owner().SetWorldPosition(state->pos);
    _desire = state->desire;
}
