#pragma once
#include <string>
#include <string_view>

/// Stores small blobs in the preferences, each until it expires.
namespace CacheManager {

inline constexpr int DEFAULT_STORAGE_DURATION = 24;
/// The preference that says, by key, when each entry expires.
inline constexpr std::string_view EXPIRATION_DATA_KEY = "expirationData";

/// Stores an entry; a key that the preferences already have is refused and logged.
void Add(const std::string& key, std::string_view bytes, int storageHours = DEFAULT_STORAGE_DURATION);
/// Whether the entry is fresh. One that has expired is deleted.
bool Check(std::string_view key);
/// Returns the entry's bytes even if it has expired; empty if there is no entry.
std::string Get(std::string_view key);
void Delete(std::string_view key);
void ClearOutdatedCache();

}  // namespace CacheManager
