#pragma once
#include "game/ui/lists/ItemsPanel.h"

class BankLot;
class BankLotBase;

/// An items panel for the lot of a unit that is given away, and for a lot that can be bought.
class BankLotsPanel : public ItemsPanel {
public:
    void CreateFreeVehicleLot();
    BankLot* CreatePurchasebleLot();

    BankLotBase* FreeVehicleLot() const { return _freeVehicleLot.Get(); }
    BankLot* PurchasebleLot() const { return _purchasebleLot.Get(); }

private:
    engine::OptionalRef<engine::SceneObject> _freeVehicleLotsPrefab, _purchasebleLotsPrefab;
    engine::Ref<BankLotBase> _freeVehicleLot;
    engine::Ref<BankLot> _purchasebleLot;
};
