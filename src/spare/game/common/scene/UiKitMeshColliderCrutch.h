#pragma once
#include "engine/Engine.h"

/// Gives the mesh collider of its object the mesh that the object shows.
class UiKitMeshColliderCrutch : public engine::Component {
protected:
    void OnWake() override;
};
