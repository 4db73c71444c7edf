/*
 * Keeps blobs in the preferences as Base64 text, each under its own key, beside one JSON object
 * that maps the keys to the Unix second of their expiry. That object alone decides what belongs to
 * the cache: Add writes to it, Check reads it, and Delete removes the entry and its record
 * together. Expired entries go only when Check meets them, one by one or through
 * ClearOutdatedCache.
 */
#include "game/common/storage/CacheManager.h"

#include "engine/Engine.h"
#include "engine/async/UnixTime.h"
#include "engine/crypto/Base64.h"
#include "game/common/localization/Clock.h"

using CacheManager::EXPIRATION_DATA_KEY;
using engine::Json;
using engine::Preferences;

namespace {

Json ReadExpiries() {
    // Text that does not parse, or parses to something other than an object, counts as an empty
    // index.
    const auto stored = Json::TryParse(Preferences::Current().GetString(EXPIRATION_DATA_KEY));
    return stored && stored->IsObject() ? *stored : Json::Object();
}

void WriteExpiries(const Json& expiries) { Preferences::Current().SetString(EXPIRATION_DATA_KEY, expiries.ToText()); }

}  // namespace

void CacheManager::Add(const std::string& key, std::string_view bytes, int storageHours) {
    Preferences& preferences = Preferences::Current();
    if (preferences.HasKey(key) || key == EXPIRATION_DATA_KEY) {
        engine::LogError(
            "Caching '{}' would overwrite a preference. Fix duplicate keys, or call CacheManager::Check first.", key);
        return;
    }

    Json expiries = ReadExpiries();
    // The cast comes before the product, so that a long storage time is not multiplied as int.
    expiries.Set(key, engine::UnixTime() + std::int64_t(storageHours) * Clock::HOUR_SECONDS);
    preferences.SetString(key, engine::EncodeBase64(bytes));
    WriteExpiries(expiries);
    if (preferences.Save()) return;

    engine::LogError("Exceeded storage limit (only usually issue on the Web Player) error: '{}' could not be saved",
                     key);
    // Takes back both the entry and its expiry, so that the key is free for another Add.
    Delete(key);
}

bool CacheManager::Check(std::string_view key) {
    const Json expiries = ReadExpiries();
    if (!expiries.Has(key)) return false;  // a preference of this name does not belong to the cache
    // An expiry that is not a number reads as 0, so the entry counts as expired. One equal to the
    // current second has expired too.
    if (expiries[key].DoubleOr(0) > double(engine::UnixTime())) return true;
    Delete(key);
    return false;
}

std::string CacheManager::Get(std::string_view key) {
    return engine::DecodeBase64(Preferences::Current().GetString(key)).value_or("");
}

void CacheManager::Delete(std::string_view key) {
    Json expiries = ReadExpiries();
    expiries.Remove(key);
    Preferences::Current().DeleteKey(key);
    WriteExpiries(expiries);
    Preferences::Current().Save();
}

void CacheManager::ClearOutdatedCache() {
    const Json expiries = ReadExpiries();
    // Check deletes through a copy that it reads itself, so the object walked here does not change
    // during the loop.
    for (const auto& [key, expiry] : expiries.Members()) Check(key);
}
