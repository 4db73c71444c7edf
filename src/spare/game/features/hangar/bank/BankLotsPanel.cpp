#include "game/features/hangar/bank/BankLotsPanel.h"

#include "game/features/hangar/bank/BankLot.h"
#include "game/features/hangar/offers/VehicleOffersController.h"

using Novaru::SubCore::SpecialOffers::VehicleOffersController;

COMPONENT(BankLotsPanel, _freeVehicleLotsPrefab, _purchasebleLotsPrefab);

void BankLotsPanel::CreateFreeVehicleLot() {
    _freeVehicleLot = dynamic_cast<BankLotBase*>(CreateLotByGivenTemplate(_freeVehicleLotsPrefab.Get()));
    if (!_freeVehicleLot) return;
    _freeVehicleLot->SetBtnAction(engine::On([] { VehicleOffersController::Instance->ShowFreeVehicleDetails(); }));
    _freeVehicleLot->Owner().SetName("FreeVehicleOffer");
}

BankLot* BankLotsPanel::CreatePurchasebleLot() {
    _purchasebleLot = dynamic_cast<BankLot*>(CreateLotByGivenTemplate(_purchasebleLotsPrefab.Get()));
    return _purchasebleLot.Get();
}
