#pragma once
#include "engine/Engine.h"
#include "engine/graphics/Extent.h"

namespace engine {

class Sketch;
class World;

/// The base of particles, trails and tracers: a component whose shapes are worked out anew for each picture.
/// While it works, the world asks it for them whenever a camera sees its extent; without a window it never does.
/// It calls `SceneObject::NoteChange` in each frame in which it shows something, and in the first frame in which it
/// shows nothing.
class EffectRenderer : public Component {
public:
    /// A box in the world around all that it shows now. It may be generous, and is empty while nothing is shown.
    virtual Extent WorldExtent() const = 0;
    virtual void Draw(Sketch& sketch) const = 0;

protected:
    /// An override calls these.
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Inject<World> _world;
};

}  // namespace engine
