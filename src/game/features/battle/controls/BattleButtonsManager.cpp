#include "game/features/battle/hud/BattleGUI.h"
#include "game/features/settings/layout/BattleInterfaceSetting.h"

/// Gives the battle's real buttons the places and sizes of their copies in the layout editor.
class BattleButtonsManager : public engine::Component {
protected:
    void OnStart() override {
        BattleInterfaceSetting::OnChangeSettings->Add(engine::On<&BattleButtonsManager::UpdateButtonPosition>(this));
        UpdateButtonPosition();
    }

private:
    void UpdateButtonPosition() const;

    BattleInterfaceSetting::Buttons _buttons;
};

COMPONENT(BattleButtonsManager, _buttons);

/// On a desk the touch controls stay out of sight.
void BattleButtonsManager::UpdateButtonPosition() const {
    if (!BattleGUI::IsTargetPlatformForShowingJoysticks()) return;
    if (!BattleInterfaceSetting::Instance)
        return engine::LogInfo("Не удалось получить данные настроек боевого интерфейса!");

    const auto copies = BattleInterfaceSetting::Instance->UsedButtons();
    for (std::size_t index = 0; index < copies.size(); ++index) {
        _buttons.at(index)->SetScale(copies[index]->Scale());
        _buttons.at(index)->SetWorldPosition({glm::vec2(copies[index]->WorldPosition()), 0});
    }
}
