#pragma once
#include <string_view>

/// Boolean preferences, stored as integers under keys of their own, and the migration of old keys.
namespace PrefsExtensions {

void SetBool(std::string_view key, bool value);
bool GetBool(std::string_view key, bool defaultValue = false);
/// Whether there is such a flag.
bool HasKey(std::string_view key);
/// Like `GetBool`, but first converts an integer that an older version stored under the key itself.
bool GetBoolWithMigrationFromInt(std::string_view key, bool defaultValue = false);
void MigratePrefsKeyFloat(std::string_view oldKey, std::string_view newKey);

}  // namespace PrefsExtensions
