#pragma once
#include "engine/interface/controls/Button.h"
#include "game/common/exchange/Services.h"
#include "game/features/settings/SettingsSection.h"

class GameData;

/// The settings for what is shown beside other players' names, and whether they see this player's flag.
class FlagSection : public SettingsSection {
public:
    void Init() override;
    void Load() override;
    void Store() override;

private:
    engine::Inject<GameData> _gameData;
    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Ref<ui::ToggleGroup> _avatarAndFlagBtnGroup;  // in the order of AvatarOption
    engine::Ref<ui::Toggle> _hideMyFlag;
};
