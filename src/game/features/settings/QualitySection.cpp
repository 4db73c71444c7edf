/*
 * Settles the graphics level when the page is initialised and changes it when the settings are
 * submitted. Without a stored level the optimal one for the device is detected and saved; a stored
 * one is first brought into range. Apply records the level, sets it in the engine and has the
 * scene's materials swapped.
 */
#include "game/features/settings/QualitySection.h"

#include "engine/graphics/Quality.h"
#include "game/common/logging/Log.h"
#include "game/features/settings/Settings.h"
#include "game/state/config/GameData.h"
#include "game/state/project/quality/QualityLevels.h"
#include "game/state/project/quality/QualityManager.h"
#include "platform/Device.h"

using engine::Preferences;
using Novaru::Core::Analysis::Log;
using platform::Device;
using QualityLevels::GRAPHICS_LEVEL_KEY;

COMPONENT(QualitySection, _graphicsOptionsBtnGroup);

namespace {

void SaveLevel(int level) {
    Preferences::Current().SetInt(GRAPHICS_LEVEL_KEY, level);
    Preferences::Current().Save();
}

}  // namespace

void QualitySection::InitializeQualitySettings() {
    if (Preferences::Current().HasKey(GRAPHICS_LEVEL_KEY)) TakeStoredLevel();
    else TakeOptimalLevel();
    SetupQualityUIRestrictions();
    _graphicsOptionsBtnGroup->SetIndex(Settings::GraphicsLevel());
}

void QualitySection::TakeOptimalLevel() {
    const int level = QualityLevels::Optimal(Device());
    Log::Info(this, fmt::format("[Settings] Determined optimal quality level: {0} for platform", level));
    SaveLevel(level);
    Apply(level);
}

void QualitySection::TakeStoredLevel() {
    const int lastButton = int(_graphicsOptionsBtnGroup->Toggles().size()) - 1;
    // With four buttons and a limit of 2, a stored 7 becomes 3 and then 2, and a stored -1 becomes
    // 0. There must be at least one button, since std::clamp needs an upper bound not below the
    // lower one.
    int level = std::clamp(Preferences::Current().GetInt(GRAPHICS_LEVEL_KEY), 0, lastButton);
    if (const int limit = QualityLevels::HighestAllowed(Device()); level > limit) {
        if (Preferences::Current().GetInt(QualityLevels::USER_CHANGED_QUALITY_KEY) == 1)
            Log::Warning(this, fmt::format("[Settings] User's saved quality {0} exceeds platform limit {1}. Clamping.",
                                           level, limit));
        level = limit;
        SaveLevel(level);
    }
    // When the engine already runs at this level, recording it is enough and the material swap is
    // spared.
    if (level == _quality->Level()) Settings::SetGraphicsLevel(level);
    else Apply(level);
}

void QualitySection::SetupQualityUIRestrictions() {
    for (int level = 0; auto* button : _graphicsOptionsBtnGroup->Toggles()) {
        const bool isAllowed = level <= QualityLevels::HighestAllowed(Device());
        button->SetEnabled(isAllowed);
        button->Owner().Below("icon")->SetActive(!isAllowed);
        // Levels above the limit stay visible but locked, whereas ultra disappears entirely on a
        // device unfit for it.
        button->Owner().SetActive(level != QualityLevels::ULTRA || QualityLevels::IsFitForUltra(Device()));
        ++level;
    }
}

void QualitySection::Store() {
    const int level = _graphicsOptionsBtnGroup->Index();
    // The default of -1 is no level, so a missing key counts as a change. The page saves the
    // preferences after all sections have stored.
    if (level == Preferences::Current().GetInt(GRAPHICS_LEVEL_KEY, -1)) return QualityManager::SetQualityLevel(level);
    Preferences::Current().SetInt(GRAPHICS_LEVEL_KEY, level);
    GameData::MarkUserChangedQuality();
    Apply(level);
}

void QualitySection::Apply(int level) {
    // Must come first, because SetQuality reads the recorded level.
    Settings::SetGraphicsLevel(level);
    _quality->SetLevel(level);
    Settings::SetQuality(*Settings::Instance);  // the page stays active while its tabs are hidden
}
