#pragma once

class ProfileInfo;

/// The size of the player's fuel tank. What is in it is the profile's `Fuel`.
namespace FuelTank {

/// Whether the player has the two extra cans: as a VIP, or as the owner of the unit that brings them.
bool IsLarge(const ProfileInfo& profile);
/// In cans.
int SizeFor(const ProfileInfo& profile);
/// Gives the profile a tank that is no smaller than a large one, or no larger than the usual one.
void Fit(ProfileInfo& profile);

}  // namespace FuelTank
