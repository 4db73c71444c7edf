#include "game/features/hangar/shops/units/ForceBuy.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/ShopMessages.h"
#include "game/features/hangar/lobby/HangarState.h"
#include "game/features/hangar/menu/MenuController.h"
#include "game/features/hangar/shops/units/VehicleShop.h"
#include "game/state/network/requests/INetworkProcessor.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/buttons/ActivatedUpDownButton.h"

using namespace Novaru::Core::Network::ServerSystem;
using namespace Novaru::Global::Messages;
using engine::On;

COMPONENT(ForceBuy, _tankId, _decalId);

namespace {

void SetBusy(bool isBusy) {
    if (HangarState::Current) HangarState::Current->isWaitingForSaving = isBusy;
    MenuController::Instance->installBoxUpDown->SetActivated(!isBusy);
}

}  // namespace

void ForceBuy::OnWake() {
    _messageBrokerGlobal->Receive<AfterHangarInitMessage>().Subscribe(On<&ForceBuy::OnHangarStarted>(this));
    _messageBrokerGlobal->Receive<UnitBoughtMessage>().Subscribe(
        On(this, [this](const UnitBoughtMessage& message) { OnUnitBought(message.UnitId); }));
}

void ForceBuy::OnHangarStarted() {
    if (_profileInfo->IsEULAaccepted()) GetWeapon(_tankId, _decalId, {});
}

void ForceBuy::OnUnitBought(int unitId) {
    const auto install = [unitId] { VehicleShop::Instance->InstallVehicle(unitId); };
    GetWeapon(unitId, VehicleUpgrades::STANDARD_DECAL, On(this, install));
}

void ForceBuy::GetWeapon(int unitId, int decalId, engine::Callback<> onBought) {
    const UserVehicle* unit = Shop::GetVehicle(unitId);
    if (!unit) return;
    if (unit->Upgrades().FindDecal(decalId) && !_profileInfo->IsBattleTutorial()) return;

    SetBusy(true);
    auto request = NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, "/shop/buyDecal");
    request.AddField("tankId", unitId);
    request.AddField("decalId", decalId);
    const auto succeed = [onBought] {
        SetBusy(false);
        onBought();
    };
    _networkProcessor->EnqueueRequest(request, On(this, succeed), On(this, [] { SetBusy(false); }), UntilDestroyed());
}
