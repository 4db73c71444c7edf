#pragma once
#include "engine/graphics/MeshRenderer.h"

/// A component of a hangar model's template that names its longest mesh.
class HangarVehiclePrefab : public engine::Component {
public:
    /// Null if the template names none.
    engine::MeshRenderer* LongestMesh() const { return _longestMesh.Get(); }

private:
    engine::OptionalRef<engine::MeshRenderer> _longestMesh;
};
