#include "engine/graphics/MeshRenderer.h"

#include "engine/graphics/World.h"

COMPONENT(engine::MeshRenderer, _model, _material, _castsShadow);
COMPONENT(engine::Scenery);
COMPONENT(engine::Outfit, _material);

namespace engine {

void MeshRenderer::OnEnabled() {
    _isShown = true;
    _isStill = Owner().GetAbove<Scenery>();
    _mesh.reset();  // its material may have changed unheard
    _farMesh.reset();
    FollowMaterial();
    _world->Add(*this);
}

void MeshRenderer::OnDisabled() {
    _isShown = false;
    _materialChanges.End();
    if (_world) _world->Remove(*this);
}

void MeshRenderer::SetModel(ModelPointer model) {
    _model = std::move(model);
    OnLookChanged();
}

void MeshRenderer::SetMaterial(MaterialPointer material) {
    _material = std::move(material);
    _sharedMaterial.reset();
    if (_isShown) FollowMaterial();
    OnLookChanged();
}

const MaterialPointer& MeshRenderer::MaterialInstance() {
    if (!_material || _sharedMaterial) return _material;
    MaterialPointer shared = _material;
    SetMaterial(shared->Copy());
    _sharedMaterial = std::move(shared);
    return _material;
}

void MeshRenderer::FollowMaterial() {
    _materialChanges.End();
    if (_material) _materialChanges = _material->onChange.Add(On<&MeshRenderer::OnLookChanged>(this));
}

void MeshRenderer::OnLookChanged() {
    // The old ones are found again if they still fit.
    const MeshPointer old = std::exchange(_mesh, {}), oldFar = std::exchange(_farMesh, {});
    if (old) Mesh();
    if (oldFar) FarMesh();
    if (_isShown) _world->NoteChange(*this);
}

const MeshPointer& MeshRenderer::Mesh() const {
    if (!_mesh && _model) _mesh = _model->MeshIn(_material ? _material->Colors() : Colors());
    return _mesh;
}

const MeshPointer& MeshRenderer::FarMesh() const {
    if (!_farMesh && _model) _farMesh = _model->MeshIn(_material ? _material->Colors() : Colors(), Detail::Far);
    return _farMesh;
}

Extent MeshRenderer::WorldExtent() const { return Mesh() ? Mesh()->extent.Transformed(Owner().ToWorld()) : Extent(); }

bool MeshRenderer::IsVisible() const {
    if (!_isShown) return false;
    const Extent extent = WorldExtent();
    return std::ranges::any_of(_world->Cameras(), [&](const Ref<Camera>& camera) {
        const float distance = extent.DistanceTo(camera->Owner().WorldPosition());
        return camera->Reaches(Owner().Layer(), distance) && extent.IsSeenThrough(camera->ToClip());
    });
}

void Outfit::SetMaterial(const MaterialPointer& material) {
    _isWorn = true;
    _material = material;
    for (MeshRenderer* renderer : Owner().GetAllBelow<MeshRenderer>(Inactive::Too)) renderer->SetMaterial(_material);
}

}  // namespace engine
