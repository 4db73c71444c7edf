#pragma once
#include <string_view>

namespace engine {

/// What became of a preferences file that was found damaged at a start.
enum class PreferencesDamage { None, RestoredFromBackup, PartlyLost };

/// The preference that holds a PreferencesDamage until the game has told the player and deletes it.
inline constexpr std::string_view PREFERENCES_DAMAGE_KEY = "Preferences_Damage";

}  // namespace engine
