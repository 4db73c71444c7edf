/*
 * Keeps rentals with an end in game time and clears out those that are over. A new rental derives
 * its end from the current time, while a stored one brings its own, so loading does not prolong
 * it. The extension functions all go through TakeAwayDead, which also picks the item to install
 * next.
 */
#include "game/state/profile/PurchasedPattern.h"

#include "game/common/data/JsonPrefs.h"
#include "game/common/localization/Clock.h"
#include "game/state/config/GameData.h"

namespace {

template <class Purchase> const Purchase* FindOrFirst(const std::vector<Purchase>& source, int id) {
    const auto found = std::ranges::find(source, id, &Purchase::Id);
    if (found != source.end()) return &*found;
    return source.empty() ? nullptr : &source.front();
}

template <class Purchase> bool TakeAwayDead(std::vector<Purchase>& source, int id, int& nextId) {
    // Removal comes before the search, so that an expired rental cannot be chosen. With 4 expired
    // and 7 and 9 still running, an id of 4 gives 7, and an id of 9 stays 9.
    const bool hasRemoved = std::erase_if(source, std::mem_fn(&Purchase::IsDead)) > 0;
    const Purchase* next = FindOrFirst(source, id);
    nextId = next ? next->Id() : 0;
    return hasRemoved;
}

}  // namespace

PurchasedPattern::PurchasedPattern(int id, double lifetime)
    : _id(id), _lifetime(lifetime), _deathTime(GameData::CurrentTimeStamp() + lifetime * Clock::HOUR_SECONDS) {}

// Replaces all three fields, including the end time that the constructor worked out.
void PurchasedPattern::Read(const engine::Json& dictionary) {
    const JsonPrefs prefs(dictionary);
    _id = prefs.ValueInt("id");
    _lifetime = prefs.ValueDouble("lifetime");
    _deathTime = {prefs.ValueDouble("deathTime")};
}

engine::Json PurchasedPattern::ToDictionary() const {
    return engine::Json::Object({{"id", _id}, {"lifetime", _lifetime}, {"deathTime", _deathTime.seconds}});
}

// The comparison is strict, so a rental still counts at the very moment of its end.
bool PurchasedPattern::IsDead() const { return _deathTime < GameData::CurrentTimeStamp(); }

bool PurchasedPatternExtension::TryToTakeAwayExpiredPatterns(std::vector<PurchasedPattern>& source, int currentCamoId,
                                                             int& nextCamoId) {
    return TakeAwayDead(source, currentCamoId, nextCamoId);
}

bool PurchasedPatternExtension::TryToTakeAwayById(std::vector<PurchasedPattern>& source, int camoId, int& nextCamoId) {
    return TakeAwayDead(source, camoId, nextCamoId);
}

bool PurchasedDecalExtension::TryToTakeAwayById(std::vector<PurchasedDecal>& source, int decalId, int& nextDecalId) {
    return TakeAwayDead(source, decalId, nextDecalId);
}
