#pragma once
#include "engine/Engine.h"

/// Makes instances of units' models ahead of time. The instances are hidden, and are destroyed with their scene.
class VehiclePreloader : public engine::Service {
public:
    /// The ids of all the hangar's models, in scene order.
    static std::vector<int> GetAvailableVehicleIds();
    /// The model's technical name, or the id as text if there is no model.
    static std::string GetVehicleNameById(int unitId);

    bool IsVehiclePreloaded(int unitId) const;
    engine::Flow PreloadHangarVehicleById_Async(int unitId);
    /// Each preloads one neighbour of a unit, if it has that neighbour.
    void PreloadNextVehicle_Async(int unitId) { PreloadNeighbour(unitId, 1); }
    void PreloadPreviousVehicle_Async(int unitId) { PreloadNeighbour(unitId, -1); }
    /// Preloads the unit if necessary, and returns whether it is preloaded.
    engine::Task<bool> QuickSwitchVehicle_Async(int unitId);
    void LogVehicleLoadingStats() const;

private:
    void PreloadNeighbour(int unitId, int step);
    engine::Task<engine::Ref<engine::SceneObject>> LoadVehicleAsync(std::string path);

    std::map<int, engine::Ref<engine::SceneObject>> _vehiclePrefabCache;
};
