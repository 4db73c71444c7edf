/*
 * Fits the soldier's colliders to the device, makes him an obstacle for navigation, and passes on
 * what he touches. SetSolid and changes of availability both end in RefreshObstacle, which
 * combines the two states. Contacts are acted on only by the client that owns him, so that each
 * pick-up and collision is reported from one place.
 */
#include "game/features/battle/units/soldier/SoldierBody.h"

#include "engine/navigation/NavObstacle.h"
#include "engine/physics/Collider.h"
#include "engine/physics/LayerMask.h"
#include "game/features/battle/core/BattleLayers.h"
#include "platform/Device.h"
#include "realtime/objects/NetworkView.h"

using namespace engine;

COMPONENT(SoldierBody, _bodyColliderStandalone, _bodyColliderMobile, _headCollider, _headBoxRaduisMobile);

void SoldierBody::OnWake() {
    if (SceneObject* head = Owner().Below("head")) _headCollider->Owner().SetParent(*head, Keep::Local);
}

void SoldierBody::OnUnitCreated() {
    if (platform::Device().IsHandheld()) {
        _bodyColliderMobile->SetEnabled(true);
        // The size is local, so it is divided by the scale: .5 at a world scale of 2 gives .25,
        // which is again .5 in the world.
        _headCollider->SetSize(glm::vec3(_headBoxRaduisMobile) / _headCollider->Owner().WorldScale());
    }
    if (!(Unit().IsBot() && Unit().IsMine())) AddObstacle();
}

/// The capsule around it: the mesh itself moves with every pose.
Bounds SoldierBody::BodyMeshBounds() const {
    const CapsuleCollider& body = *_bodyColliderStandalone;
    return {body.Center(), {2 * body.Radius(), body.Height(), 2 * body.Radius()}};
}

void SoldierBody::AddObstacle() {
    const CapsuleCollider& body = *_bodyColliderStandalone;
    _navMeshObstacle = &Owner().Add<NavObstacle>([&](NavObstacle& obstacle) {
        // The obstacle stands on the soldier's axis, so the capsule's sideways offset goes into
        // the radius: .4 with a centre at x = z = .1 gives .5.
        obstacle.radius = body.Radius() + (body.Center().x + body.Center().z) / 2;
        obstacle.center = {0, body.Center().y, 0};
    });
}

void SoldierBody::RemoveNavMeshObstacle() {
    if (_navMeshObstacle) _navMeshObstacle->Destroy();
}

void SoldierBody::SetSolid(bool isSolid) {
    // Remembered so that a later change of availability cannot switch on the obstacle of a soldier
    // who is not solid.
    _isSolid = isSolid;
    _bodyColliderStandalone->SetEnabled(isSolid);
    _bodyColliderMobile->SetEnabled(isSolid && platform::Device().IsHandheld());
    _headCollider->SetEnabled(isSolid);
    RefreshObstacle();
}

void SoldierBody::RefreshObstacle() {
    if (_navMeshObstacle) _navMeshObstacle->SetEnabled(_isSolid && Unit().IsAvailable());
}

void SoldierBody::OnTriggerEnter(Collider& other) {
    if (!HasUnit() || !Unit().IsMine() || other.Owner().Layer() != Layers::Named("Bonus")) return;
    // Counted before the new entry is added. If body and head touch the same bonus, it is listed
    // twice but activated once.
    const bool isFirstTouch = std::ranges::count(_touchedBonuses, &other) == 0;
    _touchedBonuses.push_back(&other);
    if (auto* bonus = other.Owner().Get<IBonusItem>(); bonus && isFirstTouch) bonus->Activate(Unit());
}

void SoldierBody::OnTriggerExit(Collider& other) {
    const auto touch = std::ranges::find(_touchedBonuses, &other);
    // One entry goes for each collider that leaves, so the bonus can be activated again only after
    // the last has left.
    if (touch != _touchedBonuses.end()) _touchedBonuses.erase(touch);
}

void SoldierBody::OnCollisionEnter(const Collision& collision) {
    if (HasUnit() && Unit().IsMine() && LayerMask(BattleLayers::BotsCommonMask()).Has(collision.other.Owner().Layer()))
        Unit().NetworkView()->Call("CollideInform", realtime::CallTarget::All, {Unit().PlayerId()});
}
