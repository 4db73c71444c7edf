#pragma once
#include "engine/Engine.h"
#include "game/state/catalogue/crews/UserCrew.h"

class UserVehicle;

/// What all shops of the hangar share: the unit that they sell for, and its crew.
class Shop : public engine::Component {
public:
    /// What can change a unit's parameters. They combine.
    NAMED_ENUM_MEMBER(ItemType, int, None = 0, Vehicle = 1, Module = 2, Pattern = 4, Decal = 8, Crew = 16, All = 31)
    friend constexpr ItemType operator|(ItemType first, ItemType second) { return ItemType(int(first) | int(second)); }

    static inline engine::Ref<Shop> Instance;
    static inline engine::Ref<UserVehicle> CurrentVehicle;
    /// Counted from 1. There must be a current unit.
    static int CurrentVehicleGroup();

    /// None while crews are off, and when the installed one has served its time.
    virtual std::optional<Novaru::SubCore::Crews::UserCrew> GetInstalledCrew() const = 0;
    /// Shows an arrow at each shop in which something has just become available.
    virtual void CheckRecentlyUnblockedItems() = 0;
};
