#include "game/features/hangar/showcase/HangarVehiclesHolder.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarBrokerMessages.h"
#include "game/common/scene/ObjectExtensions.h"
#include "game/features/hangar/showcase/HangarVehiclesSwitcher.h"
#include "game/state/catalogue/units/HangarVehicle.h"

using namespace engine;
using Novaru::Global::Messages::ChangeDisplayHangarUnitsMessage;

COMPONENT(HangarVehiclesHolder, _hideY);

void HangarVehiclesHolder::OnWake() {
    LogInfo("[BOOT] HangarVehiclesHolder wakes at {:.3f}s", Time().real);
    Instance = this;
    _displayY = Owner().WorldPosition().y;
    for (HangarVehicle* vehicle : Owner().GetAllBelow<HangarVehicle>(Inactive::Too)) {
        _hangarVehicles.emplace_back(vehicle);
        _hangarVehiclesDict[vehicle->IdFromObjectName()] = vehicle;
    }
    LogInfo("[HangarVehiclesHolder] Found {0} HangarVehicles", _hangarVehicles.size());
    LogInfo("[HangarVehiclesHolder] Dictionary Built");
    _messageBrokerHangar->Receive<ChangeDisplayHangarUnitsMessage>().Subscribe(
        On<&HangarVehiclesHolder::OnChangeDisplay>(this));
    LogInfo("[BOOT] HangarVehiclesHolder is awake at {:.3f}s", Time().real);
}

void HangarVehiclesHolder::OnChangeDisplay(const ChangeDisplayHangarUnitsMessage& message) {
    const glm::vec3 place = Owner().WorldPosition();
    Owner().SetWorldPosition({place.x, message.IsDisplay ? _displayY : _hideY, place.z});
}

HangarVehicle* HangarVehiclesHolder::GetByIdOrDefault(int unitId) const {
    const auto found = _hangarVehiclesDict.find(unitId);
    return found == _hangarVehiclesDict.end() ? nullptr : found->second.Get();
}

Flow HangarVehiclesHolder::TryInitHangarVehicleSwitcher(int unitId) {
    try {
        co_await TryInitHangarVehicleSwitcher_Async(unitId);
    } catch (const std::exception& failure) {
        LogError("[HangarVehiclesHolder] Exception in async vehicle init for id {0}: {1}", unitId, failure.what());
    }
}

Task<> HangarVehiclesHolder::TryInitHangarVehicleSwitcher_Async(int unitId) {
    LogInfo("[HangarVehiclesHolder] TryInitHangarVehicleSwitcher_Async for ID: {0}", unitId);
    CleanupClonesForVehicle(unitId);
    const auto found = std::ranges::find(_hangarVehicles, unitId, [](const auto& each) { return each->Info()->id; });
    if (found == _hangarVehicles.end()) co_return LogError("HangarVehicle with ID: {0} not found!", unitId);
    const Ref<SceneObject> model = &(*found)->Owner();
    if (!model->IsActive()) co_return;

    LogInfo("[HangarVehiclesHolder] Getting HangarVehiclesSwitcher component for ID: {0}", unitId);
    const auto switcher = co_await ObjectExtensions::GetComponentAsync<HangarVehiclesSwitcher>(model);
    if (!switcher) co_return LogError("HangarVehiclesSwitcher component not found on vehicle ID: {0}!", unitId);
    co_await switcher->Init_Async();
    LogInfo("[HangarVehiclesHolder] Vehicle {0} initialized successfully", unitId);
}

Task<> HangarVehiclesHolder::SwitchToVehicle(int unitId) {
    LogInfo("[HangarVehiclesHolder] SwitchToVehicle called for ID: {0}", unitId);
    StopAllLoading();
    co_await TryInitHangarVehicleSwitcher_Async(unitId);
    LogInfo("[HangarVehiclesHolder] SwitchToVehicle completed for ID: {0}", unitId);
}

void HangarVehiclesHolder::StopAllLoading() {
    LogInfo("[HangarVehiclesHolder] StopAllLoading called");
    for (const auto& vehicle : _hangarVehicles)
        if (auto* switcher = vehicle->Owner().Get<HangarVehiclesSwitcher>()) switcher->StopLoading();
    LogInfo("[HangarVehiclesHolder] All vehicle loading stopped");
}

void HangarVehiclesHolder::CleanupClonesForVehicle(int unitId) {
    LogInfo("[HangarVehiclesHolder] Проверяю клоны для id: {0}", unitId);
    const std::string mark = fmt::format("{}_Soldier_", unitId);
    for (SceneObject* child : std::vector(Owner().Children())) {
        if (!child->Name().contains(mark) || !child->Name().contains("(Clone)")) continue;
        LogWarning("[HangarVehiclesHolder] Нашёл и удаляю клон: {}", child->Name());
        child->DestroyNow();
    }
}
