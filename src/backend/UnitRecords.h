#pragma once
#include "backend/Call.h"

/// The player's records of their units, the profile's "Rozar".
namespace backend {

/// The members of a record that hold one kind of rented item.
struct RentedKind {
    const char* owned;
    const char* installed;
};
inline constexpr RentedKind PATTERNS{"ownedCamouflages", "camouflageId"}, WEAPONS{"ownedDecals", "decalId"};
inline constexpr std::int64_t STANDARD_WEAPON = 1;
/// A rent of this many hours never ends.
inline constexpr double UNLIMITED_HOURS = 9999;

/// The profile's record, for reading and for changing. Refuses the call if the unit is not owned.
engine::Json& OwnedUnit(Call& call, std::int64_t unitId);
/// Gives the player a unit without gear, with today's double experience, and returns its record.
engine::Json& AddUnit(Call& call, std::int64_t unitId);
/// Adds the item to what the unit owns, or lengthens its rent.
void GrantRent(Call& call, engine::Json& unit, const RentedKind& kind, std::int64_t itemId, double hours);
/// Whether the player has the level and the VIP status that a pattern, a weapon or a crew of the catalogue asks for.
bool IsOpenTo(Call& call, const engine::Json& item);

/// The module on its way, such as "Armor"; none if no delivery is running.
std::optional<std::string> AwaitedModule(const engine::Json& unit);
/// Raises the awaited module by one level. The record keeps its ready time.
void ReceiveModule(engine::Json& unit);
/// Completes the deliveries that are due and drops the rents that have ended. Clients do the same by their own
/// clock, and never report it.
void SettleUnits(engine::Json& profile, std::int64_t gameTimeStamp);

/// The catalogue writes a flag as true or as 1.
inline bool IsSet(const engine::Json& flag) { return flag.BoolOr(false) || flag.IntegerOr(0) > 0; }
/// The numbers of a catalogue's list; any other value reads as 0.
inline std::vector<float> Numbers(const engine::Json& list) {
    std::vector<float> numbers;
    for (const engine::Json& item : list.Items()) numbers.push_back(float(item.DoubleOr(0)));
    return numbers;
}

}  // namespace backend
