#pragma once
#include "engine/interface/controls/Button.h"
#include "game/features/settings/SettingsSection.h"

/// The settings for which push notifications the player gets while the game is closed.
class NotificationSection : public SettingsSection {
public:
    bool PushForDailyBonus() const { return _pushForDailyBonus->IsOn(); }
    bool PushForUpgrade() const { return _pushForUpgrade->IsOn(); }
    bool PushForFuel() const { return _pushForFuel->IsOn(); }

    void Load() override;
    void Store() override;

private:
    engine::Ref<ui::Toggle> _pushForDailyBonus, _pushForUpgrade, _pushForFuel;
};
