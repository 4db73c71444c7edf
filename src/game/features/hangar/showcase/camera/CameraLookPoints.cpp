/*
 * Finds the points from which the camera shows a module, and registers the fields that hold them.
 */
#include "game/features/hangar/showcase/camera/CameraLookPoints.h"

using Novaru::Core::UnitsData::Common::ModuleType;

RECORD(CamLookPoint, lookPoint, pivot);
COMPONENT(CameraLookPoints, _engine, _cannon, _reloader, _armor, _tracks);
COMPONENT(HangarVehicleCamParams, _minDistanceToVehicle);

const CamLookPoint* CameraLookPoints::Of(ModuleType type) const {
    using enum ModuleType;
    // The first pair fixes the element type, so the others can be plain braces. A module that is
    // not listed ends in null, like one with a point unset.
    for (const auto& [module, point] : {std::pair{Engine, &_engine},
                                        {Cannon, &_cannon},
                                        {Reloader, &_reloader},
                                        {Armor, &_armor},
                                        {Tracks, &_tracks}})
        if (module == type && point->lookPoint && point->pivot) return point;
    return nullptr;
}

const CameraLookPoints* HangarVehicleCamParams::CameraLookPoints() const {
    // Looked up on each call, so a change of geometry is noticed.
    const engine::SceneObject* points = Owner().Child("CamLookPoints");
    return points ? points->Get<::CameraLookPoints>() : nullptr;
}
