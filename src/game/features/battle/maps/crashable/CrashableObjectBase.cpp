#include "game/features/battle/maps/crashable/CrashableObjectBase.h"

#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "game/common/random/RandomTools.h"
#include "game/features/effects/Effect.h"
#include "game/features/effects/PoolManager.h"
#include "game/features/sound/AudioDispatcher.h"

using namespace engine;

COMPONENT(CrashableObjectBase, _particlePrefabPaths, _effectPoint, _sounds);

namespace {
constexpr int PREPARED_EFFECTS = 3;
constexpr float PUSH_SPEED = 2, PUSH_SPIN = 2.5f;  // metres and radians a second
constexpr glm::vec3 UP{0, 1, 0};
}  // namespace

void CrashableObjectBase::OnStart() {
    for (const std::string& path : _particlePrefabPaths) Pool::PoolManager::PreWarm(path, PREPARED_EFFECTS);
}

void CrashableObjectBase::Crash(const Collider* collider) {
    if (std::exchange(_isCrashed, true)) return;
    if (collider) {
        const glm::vec3 away = ProjectOnPlane(Owner().WorldPosition() - collider->Owner().WorldPosition(), UP);
        if (Normalized(away) != glm::vec3(0)) _pushDirection = Normalized(away);
    }
    CrashItself();
}

void CrashableObjectBase::CrashItself() {
    const SceneObject& point = _effectPoint ? *_effectPoint : Owner();
    for (const std::string& path : _particlePrefabPaths) {
        if (path.empty()) LogWarning("Missing effect prefab reference!");
        else if (const auto effect = Pool::PoolManager::GetObject<VFX::Effect>(path))
            effect->SetOrientation(point.WorldPosition(), point.WorldRotation());
    }
}

void CrashableObjectBase::PlaySound() const {
    if (_sounds.empty()) return;
    AudioDispatcher::PlayClipAtPosition(_sounds[std::size_t(MiscToolsCommon::random.Next(int(_sounds.size())))],
                                        AudioDispatcher::Channel::Crash, Owner().WorldPosition());
}

RigidBody& CrashableObjectBase::Topple(RigidBody* body, float upwardSpeed) {
    if (!body) body = Owner().Get<RigidBody>();
    if (!body) body = &Owner().Add<RigidBody>();
    for (Collider* collider : Owner().GetAll<Collider>()) collider->SetEnabled(true);
    body->SetKinematic(false);
    body->SetVelocity(_pushDirection * PUSH_SPEED + UP * upwardSpeed);
    body->SetAngularVelocity(glm::cross(UP, _pushDirection) * PUSH_SPIN);
    return *body;
}
