#include "game/features/hangar/shops/modules/HangarModuleWindow.h"

#include "game/common/localization/LabelLocalizationAgent.h"
#include "game/features/hangar/menu/MenuController.h"
#include "game/ui/buttons/GUIController.h"

COMPONENT(HangarModuleWindow, _lblDescription, _lblLevel, _leftButton, _rightButton);

namespace {
constexpr int LEVELS_PER_TIER = 5;
}

void HangarModuleWindow::OnWake() { _instance = this; }

void HangarModuleWindow::OnStart() {
    for (const char* button : {"lblModuleLevelPrev", "lblModuleLevelNext"})
        GUIController::Instance->ListenButtonClick(button, engine::On<&HangarModuleWindow::ChangeLevel>(this));
}

void HangarModuleWindow::SetData(ModuleType type, int level, int maxLevel) {
    _instance->_type = type;
    _instance->_maxLevel = std::max(maxLevel, 1);
    _instance->_level = std::clamp(level, 1, _instance->_maxLevel);
    _instance->ShowLevel();
}

void HangarModuleWindow::SetActiveModuleInfoText(bool isShown) {
    if (_instance) _instance->_lblDescription->Owner().SetActive(isShown);
}

void HangarModuleWindow::ChangeLevel(const std::string& button) {
    const int level = std::clamp(_level + (button == "lblModuleLevelPrev" ? -1 : 1), 1, _maxLevel);
    if (std::exchange(_level, level) != level) ShowLevel();
}

/// The module's name heads the box below the window.
void HangarModuleWindow::ShowLevel() {
    const std::string stem = fmt::format("Module_{0}{1}", engine::NameOf(_type), (_level - 1) / LEVELS_PER_TIER + 1);
    MenuController::SetActionBoxHeading(stem + "_Name");
    _lblDescription->SetKey(stem + "_Description");
    _lblLevel->SetParameter(std::to_string(_level));
    _leftButton->SetActive(_level > 1);
    _rightButton->SetActive(_level < _maxLevel);
    OnLevelChange->Raise(_type, _level);
}
