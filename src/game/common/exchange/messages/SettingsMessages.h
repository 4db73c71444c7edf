#pragma once

namespace Novaru::Global::Messages {

/// The texts of another language are loaded.
struct OnLanguageChangeMessage {};

/// The player's settings were applied.
struct SettingsSubmitedMessage {};

/// The graphics have another quality level.
struct QualityLevelChangedMessage {
    int CurrentQualityLevel;
};

/// The materials of the quality level are applied.
struct QualitySettingsChangedMessage {};

/// The screen has another resolution.
struct ResolutionChangedMessage {};

/// The game has changed between window and full screen.
struct WindowModeChangedMessage {};

/// The setting that shows or hides avatars was saved.
struct AvatarSettingsChangedMessage {};

/// The setting that shows or hides flags was changed.
struct FlagSettingsChangedMessage {};

}  // namespace Novaru::Global::Messages
