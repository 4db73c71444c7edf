#pragma once
#include "engine/interface/controls/Button.h"
#include "game/features/settings/SettingsSection.h"

namespace engine {
class Quality;
}

/// The graphics quality setting: detected at the first start, then chosen by the player within the device's limit.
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
