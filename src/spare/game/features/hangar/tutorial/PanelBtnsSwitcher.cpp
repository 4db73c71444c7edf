/*
 * Enables and locks hangar buttons by name, and shows or hides the masks of buttons and fields.
 * OnStart builds the name tables from the scene's lists, so calls by name work only after it; of
 * two equal names the first is kept.
 */
#include "game/features/hangar/tutorial/PanelBtnsSwitcher.h"

#include "engine/interface/controls/TouchItem.h"

COMPONENT(UIButton, uiItem, depthMask);
COMPONENT(UIField, depthmask);
COMPONENT(PanelBtnsSwitcher, mainMenuWrapper, topPanelCover, _hangarBtnsList, _hangarFieldsList);

void PanelBtnsSwitcher::OnStart() {
    for (const auto& button : _hangarBtnsList) _hangarBtnsDict.emplace(button->Name(), button);
    for (const auto& field : _hangarFieldsList) _hangarFieldsDict.emplace(field->Name(), field);
}

void PanelBtnsSwitcher::SetActiveBtn(const std::string& name, bool activate) {
    const UIButton& button = *Instance->_hangarBtnsDict.at(name);
    button.uiItem->SetEnabled(activate);
    button.depthMask->SetActive(activate);
}

void PanelBtnsSwitcher::SetFieldVisibleThruBlackLayer(const std::string& name, bool activate) {
    Instance->_hangarFieldsDict.at(name)->depthmask->SetActive(activate);
}

void PanelBtnsSwitcher::SetActiveAllBtns(bool activate) {
    for (const auto& button : Instance->_hangarBtnsList) button->uiItem->SetEnabled(activate);
}

void PanelBtnsSwitcher::SetActiveJustThisBtn(const std::string& name, bool activate) {
    // The order matters: this call also touches the named button, whose own state the next line
    // then restores.
    SetActiveAllBtns(!activate);
    SetActiveBtn(name, activate);
}
