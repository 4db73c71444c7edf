/*
 * Derives the tank size from VIP status and owned units, and makes a profile's maximum fit it.
 */
#include "game/state/profile/FuelTank.h"

#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/GameIdentity.h"

bool FuelTank::IsLarge(const ProfileInfo& profile) {
    return profile.IsPlayerVIP() || profile.vehicleUpgrades.contains(GameIdentity::EXTRA_FUEL_VEHICLE_ID);
}

int FuelTank::SizeFor(const ProfileInfo& profile) {
    return IsLarge(profile) ? GameIdentity::MAX_GAME_FUEL_AMOUNT : GameIdentity::STANDART_FUEL_CAN_AMOUNT;
}

void FuelTank::Fit(ProfileInfo& profile) {
    const int size = SizeFor(profile);
    // A large tank may exceed its size and a usual one may fall short of it, so only the other
    // direction is corrected.
    const bool fits = IsLarge(profile) ? profile.MaxFuel() >= size : profile.MaxFuel() <= size;
    if (!fits) profile.SetMaxFuel(size);
}
