#include "game/features/hangar/shops/units/ForceBuy.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/ShopMessages.h"
#include "game/features/hangar/menu/MenuController.h"
#include "game/features/hangar/shops/Checkout.h"
#include "game/features/hangar/shops/units/VehicleShop.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/buttons/ActivatedUpDownButton.h"

using namespace Novaru::Global::Messages;
using engine::On;

COMPONENT(ForceBuy, _tankId, _decalId);

void ForceBuy::OnWake() {
    _messageBrokerGlobal->Receive<AfterHangarInitMessage>().Subscribe(On<&ForceBuy::OnHangarStarted>(this));
    _messageBrokerGlobal->Receive<UnitBoughtMessage>().Subscribe(
        On(this, [this](const UnitBoughtMessage& message) { OnUnitBought(message.UnitId); }));
}

void ForceBuy::OnHangarStarted() {
    if (_profileInfo->IsEULAaccepted()) GetWeapon(_tankId, _decalId, false);
}

void ForceBuy::OnUnitBought(int unitId) { GetWeapon(unitId, VehicleUpgrades::STANDARD_DECAL, true); }

engine::Flow ForceBuy::GetWeapon(int unitId, int decalId, bool thenInstall) {
    const UserVehicle* unit = Shop::GetVehicle(unitId);
    if (!unit || (unit->Upgrades().FindDecal(decalId) && !_profileInfo->IsBattleTutorial())) co_return;
    const Checkout::Order order{.path = "/shop/buyDecal",
                                .fields = {{"tankId", unitId}, {"decalId", decalId}},
                                .button = MenuController::Instance->installBoxUpDown,
                                .isQuiet = true};
    if (co_await _checkout->Place(order) && thenInstall) VehicleShop::Instance->InstallVehicle(unitId);
}
