#pragma once
#include "engine/Engine.h"

class HangarVehicle;

/// The object above all units of the hangar.
class HangarVehiclesHolder : public engine::Component {
public:
    static inline engine::Ref<HangarVehiclesHolder> Instance;

    /// In the scene's order, shown or not.
    const std::vector<engine::Ref<HangarVehicle>>& HangarVehicles() const { return _hangarVehicles; }
    /// None for an id that no object's name begins with.
    HangarVehicle* GetByIdOrDefault(int unitId) const;
    void StopAllLoading();

protected:
    void OnWake() override;

private:
    std::vector<engine::Ref<HangarVehicle>> _hangarVehicles;
    std::map<int, engine::Ref<HangarVehicle>> _hangarVehiclesDict;
};
