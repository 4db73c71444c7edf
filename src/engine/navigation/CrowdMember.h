#pragma once
#include "engine/Engine.h"
#include "engine/physics/LayerMask.h"

namespace engine {

class Crowd;
class NavMesh;

/// The base of agents and obstacles: while it works, it may hold a slot in the crowd of the scene's NavMesh.
class CrowdMember : public Component {
public:
    /// In the order in which they were switched on.
    static const std::vector<CrowdMember*>& Working() { return *_working; }

    /// Called around the crowd's step of each frame. Neither may switch a member on or off.
    virtual void BeforeStep(Crowd& crowd, float seconds) = 0;
    virtual void AfterStep(Crowd&, float /*seconds*/) {}

protected:
    void OnEnabled() override { _working->push_back(this); }
    void OnDisabled() override;

    /// None in a scene without a mesh. Waits for the bake.
    static Crowd* SceneCrowd();
    /// The layers of the colliders that the mesh was baked from.
    LayerMask GroundLayers() const;
    bool HasSlot() const { return bool(_mesh); }
    int Slot() const { return _slot; }
    void TakeSlot(std::optional<int> slot);
    void LeaveCrowd();

private:
    static inline PerRun<std::vector<CrowdMember*>> _working;
    Ref<NavMesh> _mesh;  // in whose crowd it has its slot
    int _slot = 0;
};

}  // namespace engine
