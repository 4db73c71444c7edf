#include "game/common/scene/UiKitMeshColliderCrutch.h"

#include "engine/graphics/MeshRenderer.h"
#include "engine/physics/MeshCollider.h"

COMPONENT(UiKitMeshColliderCrutch);

void UiKitMeshColliderCrutch::OnWake() {
    engine::Ref<engine::MeshCollider> collider = Owner().Get<engine::MeshCollider>();
    engine::Ref<engine::MeshRenderer> renderer = Owner().Get<engine::MeshRenderer>();
    collider->SetSharedMesh(renderer->Mesh());
}
