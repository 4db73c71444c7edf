#pragma once

class ProfileInfo;

/// The size of the player's fuel tank. What is in it is the profile's `Fuel`.
namespace FuelTank {

/// Whether the player has the two extra cans: as a VIP, or as the owner of the unit that brings them.
bool IsLarge(const ProfileInfo& profile);
/// In cans.
int SizeFor(const ProfileInfo& profile);
/// Raises MaxFuel to the large size if the player has the extra cans, otherwise limits it to the usual one.
void Fit(ProfileInfo& profile);

}  // namespace FuelTank
