#pragma once
#include <string_view>

namespace engine {

/// What became of a preferences file that was found damaged at a start.
enum class PreferencesDamage { None, RestoredFromBackup, PartlyLost };

/// The preference that holds a PreferencesDamage. The game deletes it after it has informed the player.
inline constexpr std::string_view PREFERENCES_DAMAGE_KEY = "Preferences_Damage";

}  // namespace engine
