#pragma once
#include <string_view>

/// Boolean preferences, stored as integers under keys of their own, and the migration of old keys.
namespace PrefsExtensions {

void SetBool(std::string_view key, bool value);
bool GetBool(std::string_view key, bool defaultValue = false);
/// Whether there is such a flag.
bool HasKey(std::string_view key);
/// An integer that an older version kept under the bare key becomes the flag first.
bool GetBoolWithMigrationFromInt(std::string_view key, bool defaultValue = false);
void MigratePrefsKeyFloat(std::string_view oldKey, std::string_view newKey);

}  // namespace PrefsExtensions
