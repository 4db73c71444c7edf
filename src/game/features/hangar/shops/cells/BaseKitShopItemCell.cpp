#include "engine/interface/TextMesh.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/localization/Clock.h"
#include "game/features/hangar/bank/kits/KitsManager.h"
#include "game/features/hangar/shops/cells/VehicleShopItemCell.h"

using namespace BankKits::BaseKit;

/// The cell of a unit that a base kit holds. It counts the kit's sale down.
class BaseKitShopItemCell : public VehicleShopItemCell {
protected:
    void OnWake() override;
    void Refresh() override;

private:
    void UpdateTimeRemains();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Ref<engine::SceneObject> _kitMark;
    engine::Ref<ui::TextMesh> _lblTimeRemains;
};

COMPONENT(BaseKitShopItemCell, _kitMark, _lblTimeRemains);

void BaseKitShopItemCell::OnWake() {
    _messageBrokerGlobal->Receive<Novaru::Global::Messages::HangarTimerTickMessage>().Subscribe(
        engine::On<&BaseKitShopItemCell::UpdateTimeRemains>(this));
}

void BaseKitShopItemCell::Refresh() {
    VehicleShopItemCell::Refresh();
    UpdateTimeRemains();
}

/// Looks the kit up each time, since a profile renews the cells before it renews the kits.
void BaseKitShopItemCell::UpdateTimeRemains() {
    if (!_shopItem || !IsWorking()) return;
    const auto kit = KitsManager::FindBaseKit(&BaseKitModel::UnitId, _shopItem->Id());
    _kitMark->SetActive(kit && !UserVehicle()->Info().IsPurchased());
    if (!kit) return;
    _lblTimeRemains->Owner().SetActive(!kit->Infinite);
    _lblTimeRemains->SetText(Clock::GetTimerString(kit->SecondsLeft()));
}
