#pragma once
#include <optional>

#include "game/state/catalogue/units/data/ModuleType.h"
#include "game/state/profile/PurchasedPattern.h"

class Decal;
class VehicleInfo;

/// The upgrades of one of the player's units: its modules, gear and crew.
class VehicleUpgrades {
public:
    using ModuleType = Novaru::Core::UnitsData::Common::ModuleType;
    using Levels = engine::OrderedMap<ModuleType, int>;
    static constexpr int NO_CREW = -1;
    static constexpr int NO_CAMOUFLAGE = 0;
    static constexpr int STANDARD_DECAL = 1;

    /// Without levels, all modules are at 0.
    explicit VehicleUpgrades(int vehicleId, int battlesCount = 0, std::optional<Levels> levels = {},
                             ModuleType awaitedModule = ModuleType::None, GameTimeStamp moduleReadyTime = {},
                             int camouflageId = 0, int decalId = 0);
    explicit VehicleUpgrades(const VehicleInfo& info, std::optional<Levels> levels = {},
                             ModuleType awaitedModule = ModuleType::None, GameTimeStamp moduleReadyTime = {},
                             int camouflageId = 0, int decalId = 0);
    virtual ~VehicleUpgrades() = default;

    /// The unit with every module at its highest level.
    static VehicleUpgrades GetFullModuleUpgrades(const VehicleInfo& info);
    /// Never fails: unreadable values take their defaults.
    static VehicleUpgrades FromDictionary(const engine::Json& dictionary);
    static std::optional<Levels> ParseModules(const engine::Json& dictionary);
    engine::Json ToDictionary() const;

    const Levels& ModuleLevels() const { return _moduleLevels; }
    /// 0 for a module that the record does not name.
    int GetModuleLevel(ModuleType type) const;
    void SetModuleLevel(ModuleType type, int level) { _moduleLevels.Set(type, level); }

    /// The installed one while it is owned, else NO_CAMOUFLAGE.
    virtual int CamouflageId() const;
    /// The installed one while it is owned, else STANDARD_DECAL.
    virtual int DecalId() const;
    void SetCamouflageId(int id) { _camouflageId = id; }
    void SetDecalId(int id) { _decalId = id; }

    auto& OwnedCamouflages(this auto& self) { return self._ownedCamouflages; }
    auto& OwnedDecals(this auto& self) { return self._ownedDecals; }
    /// The unit's rent of an item; null if it has none.
    const PurchasedPattern* FindCamouflage(int id) const;
    const PurchasedDecal* FindDecal(int id) const;
    void PurchaseDecal(const Decal& decal);
    bool IsCamoOrDecalInPossession(int id) const;

    int vehicleId;
    int battlesCount;
    ModuleType awaitedModule = ModuleType::None;
    GameTimeStamp moduleReadyTime;
    int CrewID = NO_CREW;

private:
    friend class BotVehicleUpgrades;

    void Init(std::optional<Levels> levels, ModuleType awaited, GameTimeStamp readyTime, int camouflageId, int decalId);

    Levels _moduleLevels;
    int _camouflageId = 0;
    int _decalId = 0;
    std::vector<PurchasedPattern> _ownedCamouflages;
    std::vector<PurchasedDecal> _ownedDecals;
};
