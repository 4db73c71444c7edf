/*
 * Ties a member's slot to the mesh whose crowd gave it, so that the slot goes back to that same
 * crowd, and only once, since LeaveCrowd empties _mesh as it removes the slot.
 */
#include "engine/navigation/CrowdMember.h"

#include "engine/navigation/Crowd.h"
#include "engine/navigation/NavMesh.h"

COMPONENT(engine::CrowdMember);

namespace engine {

void CrowdMember::OnDisabled() {
    LeaveCrowd();
    std::erase(*_working, this);
}

Crowd* CrowdMember::SceneCrowd() { return NavMesh::BakedCrowd(); }

LayerMask CrowdMember::GroundLayers() const { return _mesh->_layers; }

void CrowdMember::TakeSlot(std::optional<int> slot) {
    if (!slot) return;
    _mesh = NavMesh::Instance;
    _slot = *slot;
}

void CrowdMember::LeaveCrowd() {
    if (const auto mesh = std::exchange(_mesh, nullptr)) mesh->_crowd->Remove(_slot);
}

}  // namespace engine
