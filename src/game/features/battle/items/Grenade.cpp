#include "game/features/battle/items/Grenade.h"

#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/items/PoseStream.h"
#include "game/state/catalogue/consumables/ConsumableInfo.h"
#include "game/state/project/SettingsValues.h"
#include "game/state/project/sound/SoundSetItem.h"
#include "realtime/objects/NetworkView.h"

using namespace engine;
using realtime::CallTarget;

COMPONENT(Grenade, _coll, _rb, _trail, _bounceSounds, _stream);
REMOTE_CALLS(Grenade, PlayBounce, Detonate);

namespace {
constexpr float TIME_TO_ACTIVATE_TRAIL = .63f;
constexpr float SHORTEST_FUSE = 4, LONGEST_FUSE = 5;
constexpr float SLOWEST_AUDIBLE_BOUNCE = 1;  // metres a second
constexpr float TUMBLE = 9;                  // radians a second
}  // namespace

void Grenade::OnItemCreated() {
    Landmine::OnItemCreated();
    Deactivate();
    DisableColliders();
    if (!IsMine()) CallLater(On<&Grenade::ActivateTrail>(this), TIME_TO_ACTIVATE_TRAIL);
}

/// It is armed from the throw on, not from its creation.
void Grenade::ApplyParameters() { _sphereCollider->SetRadius(GetCounsumableInfo().activationRadius); }

void Grenade::Deactivate() { _rb->SetKinematic(true); }

void Grenade::DisableColliders() {
    _coll->SetEnabled(false);
    _sphereCollider->SetEnabled(false);
}

// ---- in the hand, and in flight

void Grenade::Hold(SceneObject& hand) {
    _hand = &hand;
    Owner().SetWorldPosition(hand.WorldPosition());
    _stream->Begin();
}

void Grenade::OnLateFrame() {
    if (_hand) {
        Owner().SetWorldPosition(_hand->WorldPosition());
        Owner().SetWorldRotation(_hand->WorldRotation());
    }
    // A trail that began in the hiding place would be drawn up through the ground.
    if (_isTrailDue && _stream->HasBegun()) _trail->SetActive(true);
}

void Grenade::Throw(const glm::vec3& direction) {
    _hand = nullptr;
    _inProcess = true;
    _coll->SetEnabled(true);
    _sphereCollider->SetEnabled(true);
    _rb->SetKinematic(false);
    _rb->SetVelocity(Normalized(direction) * BattleController::Instance->MultiplerGrenadeForceMedium());
    _rb->SetAngularVelocity(glm::cross(glm::vec3(0, TUMBLE, 0), Normalized(direction)));
    Activate();
}

void Grenade::Activate() {
    ActivateTrail();
    ArmAfterActivationTime();
    CallLater(On<&Grenade::KillMePls>(this), Random::Current().Range(SHORTEST_FUSE, LONGEST_FUSE));
}

void Grenade::OnContact(Collider& other) {
    if (_inProcess) CheckVictimForExplode(other);
}

void Grenade::OnCollisionEnter(const Collision& collision) {
    if (IsMine() && std::abs(glm::dot(collision.relativeVelocity, collision.normal)) > SLOWEST_AUDIBLE_BOUNCE)
        View().Call("PlayBounce", CallTarget::All);
}

void Grenade::PlayBounce() {
    if (IsSetUp()) _bounceSounds->PlayRandom(*_bounceSounds->propertySource, SettingsValues::SoundVolume());
}

// ---- its end

/// A touch sets it off even before it is armed.
void Grenade::CheckVictimForExplode(Collider& other) {
    if (IsMine() && !IsSpent() && IsEnemy(other)) RadiusExplode(NO_KILLER);
}

void Grenade::RadiusExplode(int killerId) {
    View().Call("Detonate", CallTarget::Others, {Owner().WorldPosition()});
    Landmine::RadiusExplode(killerId);
}

void Grenade::Detonate(glm::vec3 position) {
    if (!IsMine() && IsFinite(position)) _stream->EndAt(position);
}

/// One that has never left its hiding place goes without a blast.
void Grenade::OnDestroyed() {
    if (_stream && _stream->HasBegun()) Landmine::OnDestroyed();
}
