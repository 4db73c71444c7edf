#pragma once
#include "engine/core/Math.h"

/// A battle unit, as far as effects are placed around it.
class IUnitBody {
public:
    virtual ~IUnitBody() = default;
    /// The bounds of its body's mesh when it was created, in the unit's own space.
    virtual engine::Bounds BodyMeshBounds() const = 0;
};
