#pragma once
#include <string>
#include <string_view>

/// Keeps small blobs in the preferences from run to run, each until its time is up.
namespace CacheManager {

inline constexpr int DEFAULT_STORAGE_DURATION = 24;
/// The preference that says, by key, when each entry expires.
inline constexpr std::string_view EXPIRATION_DATA_KEY = "expirationData";

/// Refused, and logged, for a key that the preferences have already.
void Add(const std::string& key, std::string_view bytes, int storageHours = DEFAULT_STORAGE_DURATION);
/// Whether the entry is fresh. One that has expired is deleted.
bool Check(std::string_view key);
/// Fresh or not; empty if there is none.
std::string Get(std::string_view key);
void Delete(std::string_view key);
void ClearOutdatedCache();

}  // namespace CacheManager
