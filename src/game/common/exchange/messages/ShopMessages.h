#pragma once

namespace Novaru::Global::Messages {

/// A cell of the unit shop was selected.
struct UnitSelectedMessage {
    int UnitId;
};

/// A unit was bought.
struct UnitBoughtMessage {
    int UnitId;
};

/// A unit has become the one that goes to battle.
struct UnitInstalledMessage {
    int UnitId;
};

/// The unit shop shows its cells.
struct UnitShopFilledMessage {};

/// The showcase has put up the model of a unit.
struct HangarUnitGeometryLoadedMessage {
    int HangarUnitId;
};

/// Another bodykit is in view.
struct BodyKitSelectedMessage {
    int SelectedBodyKitId;
};

/// Another camouflage pattern is in view.
struct PatternSelectedMessage {
    int PatternId;
};

/// A camouflage pattern was rented.
struct CamouflageBoughtMessage {
    int BodyKitId;
};

/// The pattern shop has refreshed its cells.
struct PatternShopFilledMessage {};

/// The decal shop has refreshed its cells.
struct DecalShopFilledMessage {};

/// The crew shop has refreshed its cells.
struct CrewShopFilledMessage {};

/// An expired camouflage was taken off a unit.
struct PatternExpiredMessage {
    int PatternId;
};

/// An expired decal was taken off a unit.
struct DecalExpiredMessage {
    int OwnerUnitId;
    int DecalId;
};

/// The next level of a module was bought.
struct ModuleBoughtMessage {
    int ModuleType;
    int ModuleLevel;
};

/// A module of the current unit was delivered.
struct ModuleReceivedMessage {
    int UnitId;
    int ModuleTypeInt;
};

/// A consumable was bought.
struct ConsumableBoughtMessage {
    int ConsumableId;
};

/// A consumable was taken out of the battle inventory.
struct RemoveConsumableMessage {
    int ConsumableId;
};

/// A player without VIP has tried to buy a consumable that needs it.
struct VipConsumableClickedMessage {
    int ConsumableId;
};

}  // namespace Novaru::Global::Messages
