#pragma once
#include "engine/Engine.h"

class HangarVehicle;

/// The parent object of all the hangar's units.
class HangarVehiclesHolder : public engine::Component {
public:
    static inline engine::Ref<HangarVehiclesHolder> Instance;

    /// All the units, visible or not, in scene order.
    const std::vector<engine::Ref<HangarVehicle>>& HangarVehicles() const { return _hangarVehicles; }
    /// The unit whose object name begins with this id, or null.
    HangarVehicle* GetByIdOrDefault(int unitId) const;
    void StopAllLoading();

protected:
    void OnWake() override;

private:
    std::vector<engine::Ref<HangarVehicle>> _hangarVehicles;
    std::map<int, engine::Ref<HangarVehicle>> _hangarVehiclesDict;
};
