#pragma once
#include "engine/interface/controls/Button.h"
#include "game/features/settings/SettingsSection.h"

class GameData;

/// What the player sees beside the names of others, and whether they see the player's flag.
class FlagSection : public SettingsSection {
public:
    void Init() override;
    void Load() override;
    void Store() override;

private:
    engine::Inject<GameData> _gameData;
    engine::Ref<ui::ToggleGroup> _avatarAndFlagBtnGroup;  // in the order of AvatarOption
    engine::Ref<ui::Toggle> _hideMyFlag;
};
