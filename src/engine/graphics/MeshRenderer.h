#pragma once
#include "engine/graphics/models/Model.h"

namespace engine {

class World;

/// Shows a model at its object.
class MeshRenderer : public Component {
public:
    const ModelPointer& Model() const { return _model; }
    void SetModel(ModelPointer model);
    /// None: the model keeps its own colours.
    const MaterialPointer& Material() const { return _material; }
    void SetMaterial(MaterialPointer material);
    /// A copy of its material for this renderer alone, made at the first call. None without a material.
    const MaterialPointer& MaterialInstance();
    /// The material that it was given, also after it has made an instance of it.
    const MaterialPointer& SharedMaterial() const { return _sharedMaterial ? _sharedMaterial : _material; }

    /// None without a model.
    const MeshPointer& Mesh() const;
    const MeshPointer& FarMesh() const;
    Extent WorldExtent() const;
    bool CastsShadow() const { return _castsShadow; }
    /// Whether it lies in a camera's view, hidden or not. It needs no window.
    bool IsVisible() const;
    /// Whether it lay below a Scenery when it was switched on.
    bool IsStill() const { return _isStill; }

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnLookChanged();
    void FollowMaterial();

    Inject<World> _world;
    ModelPointer _model;
    MaterialPointer _material, _sharedMaterial;  // the second is set while the first is an instance
    bool _castsShadow = true;
    bool _isShown = false, _isStill = false;
    mutable MeshPointer _mesh, _farMesh;
    Subscription _materialChanges;
};

/// Promises that nothing below it moves, so that all of it can be drawn as a few meshes.
class Scenery final : public Component {};

/// Gives all renderers below it the same material.
class Outfit final : public Component {
public:
    const MaterialPointer& Material() const { return _material; }
    void SetMaterial(const MaterialPointer& material);
    /// Whether the renderers have the material: false until it has woken or `SetMaterial` was called.
    bool IsWorn() const { return _isWorn; }

protected:
    void OnWake() override { SetMaterial(_material); }

private:
    MaterialPointer _material;
    bool _isWorn = false;
};

}  // namespace engine
