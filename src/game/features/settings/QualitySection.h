#pragma once
#include "engine/interface/controls/Button.h"
#include "game/features/settings/SettingsSection.h"

namespace engine {
class Quality;
}

/// The graphics quality: chosen for the device at the first start, later by the player, as far as the device bears it.
class QualitySection : public SettingsSection {
public:
    void Init() override { InitializeQualitySettings(); }
    void Store() override;

private:
    void InitializeQualitySettings();
    void TakeOptimalLevel();
    void TakeStoredLevel();
    void SetupQualityUIRestrictions();
    void Apply(int level);

    engine::Inject<engine::Quality> _quality;
    engine::Ref<ui::ToggleGroup> _graphicsOptionsBtnGroup;  // a button for each level, from the lowest
};
