#pragma once
#include "engine/Engine.h"
#include "game/state/catalogue/crews/UserCrew.h"

class UserVehicle;

/// The unit that the shops sell for, and its crew: prices and previews of parameters depend on them.
class IShopSelection {
public:
    /// None outside the hangar.
    static inline engine::Ref<IShopSelection> Current;
    static inline engine::Ref<UserVehicle> CurrentVehicle;
    /// The current unit's group, counted from 1. There must be a current unit.
    static int CurrentVehicleGroup();

    /// The current unit's crew; empty while crews are disabled, or when the installed crew has expired.
    virtual std::optional<Novaru::SubCore::Crews::UserCrew> GetInstalledCrew() const = 0;

protected:
    ~IShopSelection() = default;
};
