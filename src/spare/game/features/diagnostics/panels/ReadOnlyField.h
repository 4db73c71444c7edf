#pragma once

/// Marks a stored setting that an editor shall show but not change. It means nothing to the running game.
struct ReadOnlyField {
    constexpr explicit ReadOnlyField(bool disableInEditMode = false) : disableInEditMode(disableInEditMode) {}

    bool disableInEditMode;
};
