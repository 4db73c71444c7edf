#pragma once
#include <vector>

#include "engine/data/Json.h"
#include "game/common/time/TimeStamps.h"

/// A camouflage that is rented for one unit.
class PurchasedPattern {
public:
    /// Starts a rental now; `lifetime` is in hours.
    PurchasedPattern(int id, double lifetime);

    /// Reads a stored rental with its end time; a record without one counts as expired.
    template <std::derived_from<PurchasedPattern> TPurchasedBodykit = PurchasedPattern>
    static TPurchasedBodykit FromDictionary(const engine::Json& dictionary) {
        TPurchasedBodykit purchase(0, 0);
        purchase.Read(dictionary);
        return purchase;
    }
    engine::Json ToDictionary() const;

    int Id() const { return _id; }
    double Lifetime() const { return _lifetime; }
    GameTimeStamp Deathtime() const { return _deathTime; }
    bool IsDead() const;

private:
    void Read(const engine::Json& dictionary);

    int _id;
    double _lifetime;
    GameTimeStamp _deathTime;
};

/// A decal, which for a soldier is a weapon, that is rented for one unit.
class PurchasedDecal : public PurchasedPattern {
public:
    using PurchasedPattern::PurchasedPattern;
};

// Each of these returns whether a rental has ended, and sets the id to install now: 0 if none is left.

namespace PurchasedPatternExtension {

/// Removes all expired rentals. The installed pattern stays while it is owned, else the first one replaces it.
bool TryToTakeAwayExpiredPatterns(std::vector<PurchasedPattern>& source, int currentCamoId, int& nextCamoId);
/// Removes the expired rentals, but only if the one with this id (or else the first) has expired.
bool TryToTakeAwayById(std::vector<PurchasedPattern>& source, int camoId, int& nextCamoId);

}  // namespace PurchasedPatternExtension

namespace PurchasedDecalExtension {

/// The overload of TryToTakeAwayById for decals.
bool TryToTakeAwayById(std::vector<PurchasedDecal>& source, int decalId, int& nextDecalId);

}  // namespace PurchasedDecalExtension
