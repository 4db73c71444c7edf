#pragma once
#include "engine/Engine.h"
#include "game/state/catalogue/units/VehicleInfo.h"

namespace engine {
class MeshRenderer;
struct Mesh;
}  // namespace engine

/// A unit's object in the hangar, named like "1_Soldier_Ranger". It holds the unit's entry of the catalogue.
class HangarVehicle : public engine::Component {
public:
    /// The unit id with which the object's name begins; throws if the name does not begin with a number.
    int IdFromObjectName() const;
    /// The last segment of the object's name, which also names the unit's pictures.
    std::string TechnicalName() const;
    /// The unit's catalogue entry. It is shared because battles read it after the hangar is unloaded.
    const std::shared_ptr<VehicleInfo>& Info() const { return _info; }

    // Parts of the loaded geometry; each is null while there is no such part.
    /// The object in the soldier's hands in which his weapon hangs.
    engine::SceneObject* WeaponWrapper() const { return Owner().Below("weaponHolder"); }
    /// The child "Body", or else the child "Mesh".
    engine::SceneObject* Body() const;
    engine::MeshRenderer* BodyRenderer() const;
    std::shared_ptr<const engine::Mesh> BodyMesh() const;

private:
    std::shared_ptr<VehicleInfo> _info = std::make_shared<VehicleInfo>();
};
