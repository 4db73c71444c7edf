#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"

class HangarVehicle;
namespace Novaru::Global::Messages {
struct ChangeDisplayHangarUnitsMessage;
}

/// The parent object of all the hangar's units.
class HangarVehiclesHolder : public engine::Component {
public:
    static inline engine::Ref<HangarVehiclesHolder> Instance;

    /// All the units, visible or not, in scene order.
    const std::vector<engine::Ref<HangarVehicle>>& HangarVehicles() const { return _hangarVehicles; }
    /// The unit whose object name begins with this id, or null.
    HangarVehicle* GetByIdOrDefault(int unitId) const;

    /// Removes the unit's stray copies and, if it is shown, initialises its switcher. The first logs its failure.
    engine::Flow TryInitHangarVehicleSwitcher(int unitId);
    engine::Task<> TryInitHangarVehicleSwitcher_Async(int unitId);
    /// Stops all loading, then calls `TryInitHangarVehicleSwitcher_Async`.
    engine::Task<> SwitchToVehicle(int unitId);
    void StopAllLoading();
    void CleanupClonesForVehicle(int unitId);

protected:
    void OnWake() override;

private:
    void OnChangeDisplay(const Novaru::Global::Messages::ChangeDisplayHangarUnitsMessage& message);

    engine::Inject<Novaru::Exchange::IMessageBrokerHangar> _messageBrokerHangar;
    float _hideY = -1000, _displayY = 0;
    std::vector<engine::Ref<HangarVehicle>> _hangarVehicles;
    std::map<int, engine::Ref<HangarVehicle>> _hangarVehiclesDict;
};
