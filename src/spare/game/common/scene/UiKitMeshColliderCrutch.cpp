#include "engine/graphics/MeshRenderer.h"
#include "engine/physics/MeshCollider.h"

/// Gives the mesh collider of its object the mesh that the object shows.
class UiKitMeshColliderCrutch : public engine::Component {
protected:
    void OnWake() override {
        engine::Ref<engine::MeshCollider> collider = Owner().Get<engine::MeshCollider>();
        engine::Ref<engine::MeshRenderer> renderer = Owner().Get<engine::MeshRenderer>();
        collider->SetSharedMesh(renderer->Mesh());
    }
};

COMPONENT(UiKitMeshColliderCrutch);
