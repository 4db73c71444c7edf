/*
 * Stores flags as integers 0 and 1 under a prefixed key, so that a flag and a plain preference of
 * the same name do not collide. The two migrations move a value to its new key and delete the old
 * one.
 */
#include "game/common/storage/PrefsExtensions.h"

#include "engine/storage/Preferences.h"

using engine::Preferences;

namespace PrefsExtensions {
namespace {

std::string KeyOfFlag(std::string_view key) { return std::string("INT_TO_BOOL_PREFIX_").append(key); }

}  // namespace

void SetBool(std::string_view key, bool value) { Preferences::Current().SetInt(KeyOfFlag(key), value); }

bool GetBool(std::string_view key, bool defaultValue) {
    // The default goes in as 0 or 1; a stored number above 0 reads as true.
    return Preferences::Current().GetInt(KeyOfFlag(key), defaultValue) > 0;
}

bool HasKey(std::string_view key) { return Preferences::Current().HasKey(KeyOfFlag(key)); }

bool GetBoolWithMigrationFromInt(std::string_view key, bool defaultValue) {
    Preferences& preferences = Preferences::Current();
    if (preferences.HasKey(key)) {
        // The old integer wins over a flag that is already stored.
        SetBool(key, preferences.GetInt(key) > 0);
        preferences.DeleteKey(key);
    }
    return GetBool(key, defaultValue);
}

void MigratePrefsKeyFloat(std::string_view oldKey, std::string_view newKey) {
    Preferences& preferences = Preferences::Current();
    if (!preferences.HasKey(oldKey)) return;
    const float value = preferences.GetFloat(oldKey);
    // Deleting before writing keeps the value even if both keys are the same.
    preferences.DeleteKey(oldKey);
    preferences.SetFloat(newKey, value);
}

}  // namespace PrefsExtensions
