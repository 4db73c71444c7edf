#pragma once
#include "engine/Engine.h"
#include "game/state/catalogue/units/data/ModuleType.h"

/// How the camera shows a module: its wrapper goes to the pivot, and takes the look point's direction. The pivot's own
/// z is the camera's distance.
struct CamLookPoint {
    engine::OptionalRef<engine::SceneObject> lookPoint, pivot;
};

/// The look points of a unit's model, on its child "CamLookPoints". A model without them keeps the camera on its orbit.
class CameraLookPoints : public engine::Component {
public:
    /// Null unless both points of that module are set.
    const CamLookPoint* Of(Novaru::Core::UnitsData::Common::ModuleType type) const;

private:
    CamLookPoint _engine, _cannon, _reloader, _armor, _tracks;
};

/// The camera's settings for a unit; a component of the unit's object.
class HangarVehicleCamParams : public engine::Component {
public:
    /// How near to the model the camera may come, in metres.
    float MinDistanceToVehicle() const { return _minDistanceToVehicle; }
    /// Null while the loaded geometry has none.
    const ::CameraLookPoints* CameraLookPoints() const;

private:
    float _minDistanceToVehicle = 1;
};
