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

// Each of these removes all expired rentals and returns whether there were any. It sets the id to install now: the
// given one while it is owned, else the first; 0 if none is left.

namespace PurchasedPatternExtension {

bool TryToTakeAwayExpiredPatterns(std::vector<PurchasedPattern>& source, int currentCamoId, int& nextCamoId);
bool TryToTakeAwayById(std::vector<PurchasedPattern>& source, int camoId, int& nextCamoId);

}  // namespace PurchasedPatternExtension

namespace PurchasedDecalExtension {

bool TryToTakeAwayById(std::vector<PurchasedDecal>& source, int decalId, int& nextDecalId);

}  // namespace PurchasedDecalExtension
