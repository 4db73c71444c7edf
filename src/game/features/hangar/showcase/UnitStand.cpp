/*
 * Keeps the stand in step with the profile. When the shop's data arrives, ShowCurrentUnit switches
 * the models, rebuilds the UserVehicle that this component owns and gives the shops a reference to
 * it.
 */
#include "game/features/hangar/showcase/UnitStand.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/features/hangar/lobby/HangarController.h"
#include "game/features/hangar/lobby/UserInfoPanel.h"
#include "game/features/hangar/shops/Shop.h"
#include "game/features/hangar/showcase/HangarVehiclesHolder.h"
#include "game/state/catalogue/units/HangarVehicle.h"
#include "game/state/profile/ProfileInfo.h"

using Novaru::Global::Messages::ShopInfoLoadedFromServerMessage;

COMPONENT(UnitStand);

void UnitStand::OnWake() {
    Instance = this;
    _messageBrokerGlobal->Receive<ShopInfoLoadedFromServerMessage>().Subscribe(
        engine::On<&UnitStand::OnUnitsChanged>(this));
}

void UnitStand::OnUnitsChanged() {
    // Before the hangar is initialised the message is dropped, not kept for later.
    if (!HangarController::Instance || !HangarController::Instance->IsInitialized()) return;
    ShowCurrentUnit();
    HangarController::Instance->UserInfo().ShowPlayer();
}

void UnitStand::ShowCurrentUnit() {
    const int unitId = _profileInfo->CurrentVehicle();
    // Null if there is no object for the id. No entry of the list equals null, so the loop then
    // hides them all.
    HangarVehicle* current = HangarVehiclesHolder::Instance->GetByIdOrDefault(unitId);
    for (const auto& each : HangarVehiclesHolder::Instance->HangarVehicles())
        each->Owner().SetActive(each.Get() == current);

    _unit = nullptr;
    if (!current) return;
    const auto* upgrades = _profileInfo->vehicleUpgrades.Find(unitId);
    _unit = _userVehicleFactory->Create(current->Info());
    // The unit is set up before the shops can see it; one without saved upgrades gets null.
    _unit->SetUp(*current, upgrades ? *upgrades : nullptr);
    Shop::CurrentVehicle = _unit.AsRef();
}
