#pragma once
#include "game/features/hangar/shops/ShopOf.h"
#include "game/features/hangar/shops/cells/VehicleShopItemCell.h"

class CurrentSoldierWeapon;
class SoldierModelRecovery;

/// The page on which units are bought and installed. It also decides which unit is on the stand.
/// The row is built in VehicleFilling.cpp, and the stand is changed in VehicleShowing.cpp.
class VehicleShop : public ShopOf<VehicleShopItemCell> {
public:
    static inline engine::Ref<VehicleShop> Instance;

    std::string_view GuiPageName() const override { return "VehicleShopWindow"; }
    void OnCellSelected(int unitId) override { SelectVehicle(unitId); }

    /// Selects the unit's cell and shows the unit; nothing happens for an id without a cell.
    void SelectVehicle(int unitId, bool immediately = false, bool playSound = true);
    /// Asks the server to make this unit the one that goes to battle.
    engine::Flow InstallVehicle(int unitId);
    /// Asks the server for the standard weapon of the unit in view. A refusal is not shown.
    engine::Flow GetFirstGun();
    /// Puts the double-experience mark on the unit's cell, if it has a cell.
    static void MarkDoubleExp(int unitId);

    // ---- the stand
    /// Changes the unit on the stand after a short pause, then fills the bars and the box if the page is open.
    void ShowVehicle(int unitId, bool showPrice, bool playSound);
    /// Shows the unit at once, without a sound, bars or box.
    static void ForcedShowVehicle(int unitId);
    static void DeactivateAllHangarVehicles();
    /// Whether the shop was closed in an iPhone's first hangar, where the soldier may have lost his weapon.
    static bool NeedsWeaponRestore() { return _lastWeaponId->has_value(); }
    /// The weapon that was installed then; -1 while no restore is pending.
    static int LastWeaponId() { return _lastWeaponId->value_or(-1); }
    static void ResetWeaponRestore() { _lastWeaponId->reset(); }

    // ---- the row
    /// Waits for the shop and its catalogue, builds the cells, and puts the current unit on the stand. On a weak
    /// device that takes several frames. Failures are logged, never thrown.
    static engine::Task<> ForcedFillPanel_Async(engine::CancelToken token = {});
    /// Rebuilds the cells within the call, and ends a filling that is under way.
    void ForcedFillPanel();

protected:
    ItemList ShopItems() const override;
    std::shared_ptr<BankKits::BaseKit::BaseKitModel> BaseKitOf(int itemId) const override;
    Shop::ItemType ComparingMode() const override { return Shop::ItemType::Vehicle | Shop::ItemType::Module; }
    /// The cells are built when the hangar starts and when the player's units change.
    void FillPanel() override {}
    void OnOpened() override;
    void OnClosed() override;
    void OnWake() override;

private:
    engine::Flow PauseSelection(engine::CancelToken token);
    void OnBaseKitDetails();
    void OnBuyClick();
    engine::Flow BuyVehicle(int unitId);
    void OnBought(int unitId);
    void OnInstallClick();
    void OnInstalled();

    engine::Flow ShowVehicleAsync(int unitId, bool playSound, engine::CancelToken token);
    void ShowFigures(bool showPrice);
    static void ClearStand();
    static void ActivateModelInView();
    void RememberWeapon();
    engine::Flow CheckStand();
    engine::Flow UnloadWeapons();

    static engine::Task<bool> WaitForRequiredComponents();
    engine::Task<> BuildCells(ItemList units, engine::CancelToken token);
    void EnterCell(const Item& unit);
    ItemList VisibleUnits() const;
    void FinalizeShopSetupSafe();

    engine::Inject<SoldierModelRecovery> _modelRecovery;
    engine::Inject<CurrentSoldierWeapon> _soldierWeapon;
    static inline engine::PerRun<std::optional<int>> _lastWeaponId;
    engine::Ref<engine::SceneObject> _selectionBlocker;  // covers the row while the cells take no clicks
    engine::CancelSource _loadingCts, _selectionCts, _switchSoldierCts;
    bool _isSwitching = false;  // the box does not belong to the unit in view yet
};
