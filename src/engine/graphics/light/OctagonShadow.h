#pragma once
#include "engine/Engine.h"

namespace engine {

class Physics;
class World;
struct Piece;

/// A plain shadow under its object, wherever the depth map of moving things does not reach or is not drawn.
class OctagonShadow final : public Component {
public:
    /// A white octagon that lies on the fixed collider below its object, or else at the object itself.
    Piece OnTheGround() const;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Inject<Physics> _physics;
    Inject<World> _world;
    float _radius = .45f;
};

}  // namespace engine
