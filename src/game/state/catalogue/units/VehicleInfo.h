#pragma once
#include "game/common/data/IDictTransformable.h"
#include "game/state/catalogue/items/SceneShopItem.h"
#include "game/state/catalogue/units/data/ModuleUpgrade.h"
#include "game/state/catalogue/units/data/UnitParameter.h"

/// A unit's entry in the catalogue: its price, its base parameters and the levels of its modules.
class VehicleInfo : public Novaru::Core::Shops::SceneShopItem, public HelpTools::IDictTransformable {
public:
    using ModuleType = Novaru::Core::UnitsData::Common::ModuleType;
    using ModuleUpgrades = std::vector<Novaru::Core::UnitsData::Common::ModuleUpgrade>;
    static constexpr std::string_view PREFS_VEHICLE_PREFIX = "recentlyUnblockedVehicle";

    VehicleInfo() : SceneShopItem(PREFS_VEHICLE_PREFIX) {}

    engine::Json ToDictionary() const override;
    /// Without a price the unit is not sold. Throws for a price in an unknown currency.
    void LoadFromDictionary(const engine::Json& record) override;
    /// Also writes the upgrade lists back into the record, each level with exactly its two gains.
    void LoadFromDictionary(engine::Json& record);

    /// A unit that the player owns is never locked.
    bool LockCondition() const override { return SceneShopItem::LockCondition() && !IsPurchased(); }
    std::string Description() const override { return vehicleName; }
    std::optional<Novaru::Core::Prices::Common::Price> Price() const override { return price; }
    bool IsPurchased() const;

    /// A module's upgrades, starting with level 1; empty for a type that is no module.
    const ModuleUpgrades& UpgradesOf(ModuleType module) const;
    int GetMaxUpgradeLevel(ModuleType module) const { return int(UpgradesOf(module).size()); }
    /// 0 for a parameter that has no base.
    float GetBaseParameterValue(Novaru::Core::UnitsData::Common::UnitParameter parameter) const;

    int position = 0;         // in the shop
    std::string vehicleName;  // a key of the language files
    std::string vehicleType;  // such as "Heavy"
    int vehicleGroup = 0;     // from 1
    bool isIgnoringCritHits = false;
    bool isLoadedFromServer = false;
    std::optional<Novaru::Core::Prices::Common::Price> price;
    float baseArmor = 0;
    float baseDamage = 0;
    float baseRocketDamage = 0;
    float baseSpeed = 0;
    float baseROF = 0;
    float baseReloadTime = 0;
    int turretRotationSpeed = 0;
    int baseMagazine = 0;
    float baseIRCMROF = 0;
    ModuleUpgrades cannonUpgrades;
    ModuleUpgrades reloaderUpgrades;
    ModuleUpgrades armorUpgrades;
    ModuleUpgrades engineUpgrades;
    ModuleUpgrades tracksUpgrades;

private:
    void LoadShopFields(const JsonPrefs& unit);
    void LoadBaseParameters(const JsonPrefs& unit);
    void WriteUpgrades(engine::Json& record) const;
};
